using Client.Actors;
using Client.Actors.Behaviours;
using Client.Actors.Motors;
using Client.Actors.Reports;
using Client.Cameras;
using Client.Lua;
using Client.Timers;
using Client.Worlds.Ground;

namespace Client.Script;

/// <summary>Makes actors, moves them, and watches where they are. The first argument is the actor's scene object.</summary>
/// <remarks>A function as the last argument of a motion hears of its end, as a number of <see cref="ObjectBehaviorEndReason"/>.</remarks>
public static partial class GameUtil
{
    /// <summary>Makes an object an actor with a script table; one of them is the player's own.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddVXObjectComponent(LuaReference script, GameObject body, bool isHost)
        => body.AddComponent<VXObjectComponent>().InitObjRef(script, isHost);

    /// <summary>Walks to a place as a server told.</summary>
    /// <param name="actor">Who walks.</param>
    /// <param name="target">The end of the path.</param>
    /// <param name="start">Where the server saw the actor.</param>
    /// <param name="direction">Where it looked, in 65536 steps around.</param>
    /// <param name="speed">Metres a second.</param>
    /// <param name="time">When the server saw it there, in its milliseconds.</param>
    /// <param name="mode">Has no effect.</param>
    /// <param name="ended">Called at the end.</param>
    [ScriptFunction]
    public static void AddMoveBehavior(
        VXObjectComponent actor, Vector3 target, Vector3 start, int direction, float speed, double time, int mode, LuaFunctionRef? ended = null)
        => actor.Begin<MoveBehavior>(TellEnd(ended))?.Init(target, start, direction, speed, time);

    /// <summary>Turns to a direction with a speed in degrees a second.</summary>
    [ScriptFunction]
    public static void AddTurnBehavior(VXObjectComponent actor, Vector3 direction, float speed, LuaFunctionRef? ended = null)
        => actor.Begin<TurnBehavior>(TellEnd(ended))?.Init(direction, speed);

    /// <summary>Turns to a direction in some seconds.</summary>
    [ScriptFunction(ErrorName = nameof(AddTurnBehavior))]
    public static void AddTurnBehavior2(VXObjectComponent actor, Vector3 direction, float seconds, LuaFunctionRef? ended = null)
        => actor.Begin<TurnBehavior>(TellEnd(ended))?.InitTimed(direction, seconds);

    /// <summary>Flies straight to a place.</summary>
    [ScriptFunction]
    public static void AddFlyMoveBehavior(VXObjectComponent actor, Vector3 target, float speed, LuaFunctionRef? ended = null)
        => actor.Begin<FlyMoveBehavior>(TellEnd(ended))?.Init(target, speed);

    /// <summary>Dashes to a place. The exponent bends the way over the time; the flag has no effect.</summary>
    [ScriptFunction]
    public static void AddChargeBehavior(
        VXObjectComponent actor, Vector3 target, float seconds, float rate, bool flag, float exponent, LuaFunctionRef? ended = null)
        => actor.Begin<ChargeBehavior>(TellEnd(ended))?.Init(target, seconds, rate, exponent);

    /// <summary>Lets a charge end elsewhere. Returns 1 when there is none, else 0.</summary>
    [ScriptFunction]
    public static int ChangeChargeTargetPos(VXObjectComponent actor, Vector3 target)
    {
        if (actor.GetBehavior<ChargeBehavior>() is not { } charge)
            return 1;
        charge.SetTargetPos(target);
        return 0;
    }

    /// <summary>Sets the rate of a charge.</summary>
    [ScriptFunction]
    public static void ChangeSkillMoveSpeed(VXObjectComponent actor, float rate) => actor.GetBehavior<ChargeBehavior>()?.TimeScale = rate;

    /// <summary>Walks the player's own actor to a place. The flag has no effect.</summary>
    [ScriptFunction(ErrorName = nameof(AddMoveBehavior))]
    public static void AddHPMoveBehavior(VXObjectComponent actor, Vector3 target, float speed, bool flag, LuaFunctionRef? ended = null)
        => actor.Begin<HPMoveBehavior>(TellEnd(ended))?.Init(target, speed);

    /// <summary>Walks the player's own actor straight to a place, and reports it.</summary>
    [ScriptFunction]
    public static void AddHPAutoMoveBehavior(VXObjectComponent actor, Vector3 target, float speed, LuaFunctionRef? ended = null)
        => actor.Begin<HPAutoMoveBehavior>(TellEnd(ended))?.Init(target, speed);

    /// <summary>Carries the player's own actor around a centre.</summary>
    [ScriptFunction(ErrorName = "AddArcMoveBehavior")]
    public static void AddHPArcMoveBehavior(VXObjectComponent actor, Vector3 target, Vector3 centre, float speed, LuaFunctionRef? ended = null)
        => actor.Begin<HPArcMoveBehavior>(TellEnd(ended))?.Init(target, centre, speed);

    [ScriptFunction]
    public static void ChangeHPArcMoveSpeed(VXObjectComponent actor, float speed) => actor.GetBehavior<HPArcMoveBehavior>()?.ChangeSpeed(speed);

    /// <summary>Lets the stick move the player's own actor. The second speed has no effect.</summary>
    [ScriptFunction]
    public static void AddHPJoystickMoveBehavior(
        VXObjectComponent actor, float speed, float secondSpeed, bool usesSmallReports, bool turnsToDirection, LuaFunctionRef? ended = null)
        => actor.Begin<HPJoystickMoveBehavior>(TellEnd(ended))?.Init(speed, usesSmallReports, turnsToDirection);

    /// <summary>As <see cref="AddHPJoystickMoveBehavior"/>, but straight ahead.</summary>
    [ScriptFunction]
    public static void AddHPSkillAutoMoveBehavior(
        VXObjectComponent actor, float speed, float secondSpeed, bool usesSmallReports, bool turnsToDirection, LuaFunctionRef? ended = null)
        => actor.Begin<HPSkillAutoMoveBehavior>(TellEnd(ended))?.Init(speed, usesSmallReports, turnsToDirection);

    /// <summary>Lets another player's actor follow the news of it.</summary>
    [ScriptFunction]
    public static void AddShadowMoveBehavior(
        VXObjectComponent actor, Vector3 target, float speed, double time, int direction, int mode, LuaFunctionRef? ended = null)
        => actor.Begin<ShadowMoveBehavior>(TellEnd(ended))?.Init(target, direction, speed, time, mode);

    /// <summary>Throws an actor to a place: seconds up and down, factors of both, seconds of the way, height.</summary>
    [ScriptFunction]
    public static void SetHitFly(
        VXObjectComponent actor, Vector3 target, float up, float down, float upFactor, float downFactor, float seconds, float height,
        LuaFunctionRef? ended = null)
        => HitFlyBehavior.Strike(actor, target, up, down, upFactor, downFactor, seconds, height, TellEnd(ended));

    /// <summary>Whether an actor is in the air after a strike.</summary>
    [ScriptFunction]
    public static bool InFly(VXObjectComponent actor) => actor.InFly;

    /// <summary>Ends what an actor does of a kind, a number of <see cref="ObjectBehaviorKind"/>.</summary>
    [ScriptFunction]
    public static void RemoveBehavior(VXObjectComponent actor, [ArgumentError("RemoveBehavior: param 2 must be number")] int kind)
        => actor.RemoveBehavior((ObjectBehaviorKind)kind);

    /// <summary>Ends all that an actor does, without telling the scripts.</summary>
    [ScriptFunction(ErrorName = nameof(RemoveBehavior))]
    public static void ClearAllBehavior(VXObjectComponent actor) => actor.ClearAllBehavior();

    /// <summary>Chooses whether moves leave the actor's direction alone.</summary>
    [ScriptFunction]
    public static void LockTarget(VXObjectComponent actor, [ArgumentError("LockTarget: param 2 must be boolean")] bool isLocked)
        => actor.LockTarget = isLocked;

    /// <summary>Sets the field "m_DistToHost" of the actor's script table.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void CalcDistToHost(VXObjectComponent actor)
    {
        if (!actor.IsHost)
            actor.CalcDistToHost();
    }

    /// <summary>Adds a region that the actor watches.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddRegion(VXObjectComponent actor, int id, float minX, float minZ, float maxX, float maxZ)
        => actor.AddRegion(id, minX, minZ, maxX, maxZ);

    [ScriptFunction(IsLenient = true)]
    public static void ClearRegions(VXObjectComponent actor) => actor.ClearRegions();

    /// <summary>Sets the number that the reports of the player's movement carry.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetMoveStampSn(int number) => TimeUtil.MoveStampSn = unchecked((byte)number);

    /// <summary>Starts the time until the next report of the player's movement anew.</summary>
    [ScriptFunction]
    public static void RestHostComponentInfo() => MoveBehaviourUtil.ResetSendClock();

    /// <summary>Puts any object on the ground at a place.</summary>
    [ScriptFunction]
    public static void NotifyObjectPos(GameObject target, Vector3 position)
        => target.Transform.Position = GroundProbe.FindGround(position, out float height) ? position with { Y = height } : position;

    /// <summary>Keeps an object on the ground from now on.</summary>
    [ScriptFunction(ErrorName = "AddArcMoveBehavior")]
    public static void AddVXStandGroundBehavior(GameObject target) => target.GetOrAddComponent<VXStandGround>();

    /// <summary>Where the stick points on the ground; nil while nobody holds it.</summary>
    [ScriptFunction]
    public static Vector3? GetHPJoystickMoveDir()
    {
        MainCamera main = MainCamera.Instance;
        if (main.camMain.joystick is not { IsPressed: true } joystick || !main.camera.Exists())
            return null;
        joystick.JoystickDir.IfExists()?.Up = new(joystick.JoystickAxis, 0f);
        return joystick.DirectionFor(main.camera).Normalized();
    }

    /// <summary>Keeps the stick shown, while it is held.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetJoystuckForceShow(bool isShown)
    {
        if (MainCamera.Instance.camMain.joystick is { IsPressed: true } joystick)
            joystick.ForceShow = isShown;
    }

    private static ObjectComponentCallback? TellEnd(LuaFunctionRef? function)
    {
        if (function is null)
            return null;
        return reason =>
        {
            if (reason == ObjectBehaviorEndReason.Cleared)
                function.Release();
            else
                function.CallOnce((int)reason);
        };
    }
}
