using Client.Actors;
using Client.Actors.Behaviours;
using Client.Actors.Motors;
using Client.Actors.Reports;
using Client.Cameras;
using Client.Fx.Surfaces;
using Client.Lua;
using Client.Settings;
using Client.Skills.Reactions;
using Client.Skills.Effects;
using Client.Timers;
using Client.Worlds.Ground;
using Engine.Animation;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Makes actors, moves them, and watches where they are. The first argument is the actor's scene object.</summary>
/// <remarks>A function as the last argument of a motion hears of its end, as a number of <see cref="ObjectBehaviorEndReason"/>.</remarks>
public static partial class GameUtil
{
    /// <summary>Makes an object an actor: its script table, the object, whether it is the player's own.</summary>
    public static int AddVXObjectComponent(nint L)
    {
        VXObjectComponent actor = LuaArgument.Bound<GameObject>(L, 2).AddComponent<VXObjectComponent>();
        actor.InitObjRef(LuaArgument.Keep(L, 1), LuaNativeApi.lua_toboolean(L, 3));
        return 0;
    }

    /// <summary>Walks to a place as a server told: target, start, direction, speed, time of the start, a number without effect.</summary>
    public static int AddMoveBehavior(nint L)
    {
        CheckArguments(L, "AddMoveBehavior", "gameobject", "vector3", "vector3", "int", "float", "double", "int", "function");
        ActorAt(L).Begin<MoveBehavior>(CallbackAt(L, 8))?.Init(
            LuaHelper.ToVector3(L, 2), LuaHelper.ToVector3(L, 3), LuaNativeApi.lua_tointeger(L, 4), LuaNativeApi.ToFloat(L, 5), LuaNativeApi.lua_tonumber(L, 6));
        return 0;
    }

    /// <summary>Turns to a direction with a speed in degrees per second.</summary>
    public static int AddTurnBehavior(nint L)
    {
        CheckArguments(L, "AddTurnBehavior", "gameobject", "vector3", "float", "function");
        ActorAt(L).Begin<TurnBehavior>(CallbackAt(L, 4))?.Init(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    /// <summary>Turns to a direction in some seconds.</summary>
    public static int AddTurnBehavior2(nint L)
    {
        CheckArguments(L, "AddTurnBehavior", "gameobject", "vector3", "float", "function");
        ActorAt(L).Begin<TurnBehavior>(CallbackAt(L, 4))?.InitTimed(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    /// <summary>Flies straight to a place with a speed.</summary>
    public static int AddFlyMoveBehavior(nint L)
    {
        CheckArguments(L, "AddFlyMoveBehavior", "gameobject", "vector3", "float", "function");
        ActorAt(L).Begin<FlyMoveBehavior>(CallbackAt(L, 4))?.Init(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    /// <summary>Dashes to a place: target, seconds, rate, a flag without effect, exponent of the way over the time.</summary>
    public static int AddChargeBehavior(nint L)
    {
        CheckArguments(L, "AddChargeBehavior", "gameobject", "vector3", "float", "float", "bool", "float", "function");
        ActorAt(L).Begin<ChargeBehavior>(CallbackAt(L, 7))?.Init(
            LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3), LuaNativeApi.ToFloat(L, 4), LuaNativeApi.ToFloat(L, 6));
        return 0;
    }

    /// <summary>Lets a charge end elsewhere. Returns 1 when there is none, else 0.</summary>
    public static int ChangeChargeTargetPos(nint L)
    {
        CheckArguments(L, "ChangeChargeTargetPos", "gameobject", "vector3");
        var charge = ActorAt(L).GetBehavior<ChargeBehavior>();
        charge?.SetTargetPos(LuaHelper.ToVector3(L, 2));
        return Give(L, charge is null ? 1 : 0);
    }

    /// <summary>Sets the rate of a charge.</summary>
    public static int ChangeSkillMoveSpeed(nint L)
    {
        CheckArguments(L, "ChangeSkillMoveSpeed", "gameobject", "float");
        ActorAt(L).GetBehavior<ChargeBehavior>()?.TimeScale = LuaNativeApi.ToFloat(L, 2);
        return 0;
    }

    /// <summary>Walks the player's own actor to a place: target, speed, a flag without effect.</summary>
    public static int AddHPMoveBehavior(nint L)
    {
        CheckArguments(L, "AddMoveBehavior", "gameobject", "vector3", "float", "bool", "function");
        ActorAt(L).Begin<HPMoveBehavior>(CallbackAt(L, 5))?.Init(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    /// <summary>Walks the player's own actor straight to a place with a speed, and reports it.</summary>
    public static int AddHPAutoMoveBehavior(nint L)
    {
        CheckArguments(L, "AddHPAutoMoveBehavior", "gameobject", "vector3", "float", "function");
        ActorAt(L).Begin<HPAutoMoveBehavior>(CallbackAt(L, 4))?.Init(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    /// <summary>Carries the player's own actor around a centre: target, centre, speed.</summary>
    public static int AddHPArcMoveBehavior(nint L)
    {
        CheckArguments(L, "AddArcMoveBehavior", "gameobject", "vector3", "vector3", "float", "function");
        ActorAt(L).Begin<HPArcMoveBehavior>(CallbackAt(L, 5))?.Init(LuaHelper.ToVector3(L, 2), LuaHelper.ToVector3(L, 3), LuaNativeApi.ToFloat(L, 4));
        return 0;
    }

    public static int ChangeHPArcMoveSpeed(nint L)
    {
        CheckArguments(L, "ChangeHPArcMoveSpeed", "gameobject", "float");
        ActorAt(L).GetBehavior<HPArcMoveBehavior>()?.ChangeSpeed(LuaNativeApi.ToFloat(L, 2));
        return 0;
    }

    /// <summary>Lets the stick move the player's own actor: speed, a number without effect, small reports, turning to the way.</summary>
    public static int AddHPJoystickMoveBehavior(nint L)
    {
        CheckArguments(L, "AddHPJoystickMoveBehavior", "gameobject", "float", "float", "bool", "bool", "function");
        ActorAt(L).Begin<HPJoystickMoveBehavior>(CallbackAt(L, 6))?.Init(
            LuaNativeApi.ToFloat(L, 2), LuaNativeApi.lua_toboolean(L, 4), LuaNativeApi.lua_toboolean(L, 5));
        return 0;
    }

    /// <summary>As <see cref="AddHPJoystickMoveBehavior"/>, but straight ahead.</summary>
    public static int AddHPSkillAutoMoveBehavior(nint L)
    {
        CheckArguments(L, "AddHPSkillAutoMoveBehavior", "gameobject", "float", "float", "bool", "bool", "function");
        ActorAt(L).Begin<HPSkillAutoMoveBehavior>(CallbackAt(L, 6))?.Init(
            LuaNativeApi.ToFloat(L, 2), LuaNativeApi.lua_toboolean(L, 4), LuaNativeApi.lua_toboolean(L, 5));
        return 0;
    }

    /// <summary>Lets another player's actor follow the news of it: place, speed, time, direction, state.</summary>
    public static int AddShadowMoveBehavior(nint L)
    {
        CheckArguments(L, "AddShadowMoveBehavior", "gameobject", "vector3", "float", "double", "int", "int", "function");
        ActorAt(L).Begin<ShadowMoveBehavior>(CallbackAt(L, 7))?.Init(
            LuaHelper.ToVector3(L, 2), LuaNativeApi.lua_tointeger(L, 5), LuaNativeApi.ToFloat(L, 3), LuaNativeApi.lua_tonumber(L, 4),
            LuaNativeApi.lua_tointeger(L, 6));
        return 0;
    }

    /// <summary>Throws an actor: place of the landing, seconds up and down, factors of both, seconds of the way, height.</summary>
    public static int SetHitFly(nint L)
    {
        CheckArguments(L, "SetHitFly", "gameobject", "vector3", "float", "float", "float", "float", "float", "float", "function");
        HitFlyBehavior.Strike(
            ActorAt(L), LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3), LuaNativeApi.ToFloat(L, 4), LuaNativeApi.ToFloat(L, 5), LuaNativeApi.ToFloat(L, 6),
            LuaNativeApi.ToFloat(L, 7), LuaNativeApi.ToFloat(L, 8), CallbackAt(L, 9));
        return 0;
    }

    /// <summary>Whether an actor is in the air after a strike.</summary>
    public static int InFly(nint L)
    {
        CheckArguments(L, "InFly", "gameobject");
        return Give(L, ActorAt(L).InFly);
    }

    /// <summary>Ends what an actor does of a kind, see <see cref="ObjectBehaviorKind"/>.</summary>
    public static int RemoveBehavior(nint L)
    {
        CheckArguments(L, "RemoveBehavior", "gameobject", "number");
        ActorAt(L).RemoveBehavior((ObjectBehaviorKind)LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    /// <summary>Ends all that an actor does, without telling the scripts.</summary>
    public static int ClearAllBehavior(nint L)
    {
        CheckArguments(L, "RemoveBehavior", "gameobject");
        ActorAt(L).ClearAllBehavior();
        return 0;
    }

    /// <summary>Chooses whether moves leave the actor's direction alone.</summary>
    public static int LockTarget(nint L)
    {
        CheckArguments(L, "LockTarget", "gameobject", "boolean");
        ActorAt(L).LockTarget = LuaNativeApi.lua_toboolean(L, 2);
        return 0;
    }

    /// <summary>Sets the field "m_DistToHost" of the actor's script table.</summary>
    public static int CalcDistToHost(nint L)
    {
        VXObjectComponent actor = ActorAt(L);
        if (!actor.IsHost)
            actor.CalcDistToHost();
        return 0;
    }

    /// <summary>Sets the number that the reports of the player's movement carry.</summary>
    public static int SetMoveStampSn(nint L)
    {
        TimeUtil.MoveStampSn = unchecked((byte)LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    /// <summary>Starts the time until the next report of the player's movement anew.</summary>
    public static int RestHostComponentInfo(nint L)
    {
        MoveBehaviourUtil.ResetSendClock();
        return 0;
    }

    /// <summary>Puts any object on the ground at a place.</summary>
    public static int NotifyObjectPos(nint L)
    {
        CheckArguments(L, "NotifyObjectPos", "gameobject", "vector3");
        Vector3 place = LuaHelper.ToVector3(L, 2);
        LuaArgument.Bound<GameObject>(L, 1).Transform.Position = GroundProbe.FindGround(place, out float height) ? place with { Y = height } : place;
        return 0;
    }

    /// <summary>Where the stick points on the ground; nothing while nobody holds it.</summary>
    public static int GetHPJoystickMoveDir(nint L)
    {
        MainCamera main = MainCamera.Instance;
        if (main.camMain.joystick is not { IsPressed: true } joystick || !main.camera.Exists())
            return 0;
        if (joystick.JoystickDir.Exists())
            joystick.JoystickDir.Up = new(joystick.JoystickAxis, 0f);
        return Give(L, joystick.DirectionFor(main.camera).Normalized());
    }

    /// <summary>Keeps the stick shown, while it is held.</summary>
    public static int SetJoystuckForceShow(nint L)
    {
        if (MainCamera.Instance.camMain.joystick is { IsPressed: true } joystick)
            joystick.ForceShow = LuaNativeApi.lua_toboolean(L, 1);
        return 0;
    }

    /// <summary>Keeps an object on the ground from now on.</summary>
    public static int AddVXStandGroundBehavior(nint L)
    {
        CheckArguments(L, "AddArcMoveBehavior", "gameobject");
        LuaArgument.Bound<GameObject>(L, 1).GetOrAddComponent<VXStandGround>();
        return 0;
    }

    /// <summary>Carries an object through points, a table of them, at times: a table of seconds from now.</summary>
    public static int JumpAction(nint L)
    {
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        LuaArgument.Check(LuaNativeApi.IsTable(L, 2), "PlayFlyFx: param 2 must be table");
        LuaArgument.Check(LuaNativeApi.IsTable(L, 3), "PlayFlyFx: param 3 must be table");
        target.AddComponent<JumpMotion>().StartMotion(
            LuaArgument.List(L, 2, static L => LuaHelper.ToVector3(L, -1)), LuaArgument.List(L, 3, static L => LuaNativeApi.ToFloat(L, -1)));
        return 0;
    }

    /// <summary>
    /// Lets an effect fly to an object, or without one to a place: the effect, who throws it, the target or nil, the offset of the
    /// place from who throws, points that bend the way, seconds, exponent of the way over the time, a function to call at the end.
    /// </summary>
    public static int PlayFlyFx(nint L)
    {
        if (PresentAt(L) is not { } effect)
            return 0;
        GameObject source = LuaArgument.Bound<GameObject>(L, 2);
        LuaArgument.Check(LuaNativeApi.IsTable(L, 4), "PlayFlyFx: param 2 must be table");
        LuaArgument.Check(LuaNativeApi.IsTable(L, 5), "PlayFlyFx: param 3 must be table");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 6), "PlayFlyFx: param 4 must be float");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 7), "PlayFlyFx: param 5 must be float");
        LuaArgument.Check(LuaNativeApi.lua_gettop(L) < 8 || LuaNativeApi.IsFunction(L, 8), "PlayFlyFx: param 6 must be function");
        effect.AddComponent<SkillFlyFx>().Play(
            source, LuaObjectTranslator.GetObject(L, 3) as GameObject, LuaHelper.ToVector3(L, 4), LuaArgument.List(L, 5, static L => LuaHelper.ToVector3(L, -1)),
            LuaNativeApi.ToFloat(L, 6), LuaNativeApi.ToFloat(L, 7), LuaFunctionRef.FromArgument(L, 8));
        return 0;
    }

    /// <summary>Lifts an actor's model: a time on the curve that tells how high, and whether it rises or only falls. Returns the height.</summary>
    /// <remarks>The curve is that of the tween on the camera that outlines models.</remarks>
    public static int SetBlowUpHigh(nint L)
    {
        GameObject model = LuaArgument.Bound<GameObject>(L, 1);
        float time = LuaNativeApi.ToFloat(L, 2);
        if (model.Transform.Parent is not { } actor || GameObject.Find("Model Outline Camera")?.GetComponent<WKTweener>() is not { } tween)
            throw new LuaException("Lua traceback:");
        float rise = tween.Curve.Evaluate(time), height = model.Transform.Position.Y - actor.Position.Y;
        KnockUpMotionTable.Instance.AddOrUpdate(actor.Name, new(height, rise, time, LuaNativeApi.lua_toboolean(L, 3), model));
        return Give(L, rise);
    }

    /// <summary>Plays the animation of a death, while the body slides to a place.</summary>
    public static int AddDieFlyEffect(nint L)
    {
        CheckArguments(L, "AddDieFlyEffect", "gameobject", "vector3", "string");
        LuaArgument.Bound<GameObject>(L, 1).GetOrAddComponent<DieFlyEffect>().Play(LuaHelper.ToVector3(L, 2), LuaArgument.Text(L, 3));
        return 0;
    }

    /// <summary>Shakes an actor's body: seconds, swelling, radius and number of the circles.</summary>
    public static int PlayRoleShake(nint L)
    {
        if (PresentAt(L) is { } body)
            body.GetOrAddComponent<RoleShaker>().Play(LuaNativeApi.ToFloat(L, 2), LuaNativeApi.ToFloat(L, 3), LuaNativeApi.ToFloat(L, 4), LuaNativeApi.ToFloat(L, 5));
        return 0;
    }

    /// <summary>Lets a body be shaken later, from where it stands now.</summary>
    public static int AddRoleShake(nint L)
    {
        PresentAt(L)?.GetOrAddComponent<RoleShaker>();
        return 0;
    }

    /// <summary>Prepares a body for flashes and tints.</summary>
    public static int AddTweenShaderEffect(nint L)
    {
        PresentAt(L)?.GetOrAddComponent<TweenShaderEffect>();
        return 0;
    }

    /// <summary>Gives a skin the bones of an object, by their paths; the missing ones are left out.</summary>
    public static int RedirectBones(nint L)
    {
        GameObject root = LuaArgument.Bound<GameObject>(L, 1);
        SkinnedMeshRenderer skin = LuaArgument.Bound<SkinnedMeshRenderer>(L, 2);
        LuaArgument.Check(LuaNativeApi.IsTable(L, 3), "RedirectBones: param 3 must be table");
        Transform[] bones = [.. LuaArgument.List(L, 3, static L => LuaNativeApi.ToString(L, -1) ?? "")
            .Select(path => LuaHelper.FindChild(root, path)?.Transform).OfType<Transform>()];
        if (bones.Length > 0)
            skin.Bones = bones;
        return 0;
    }

    /// <summary>Sets how fast an animation plays one of its clips.</summary>
    public static int SetAnimationNormalSpeed(nint L)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found) || found is not ClipPlayer player || !player.Exists())
            return 0;
        string name = LuaArgument.Text(L, 2);
        ClipState state = player.GetState(name) ?? throw new LuaException($"there is no animation {name}");
        state.Speed = LuaNativeApi.ToFloat(L, 3);
        return 0;
    }

    /// <summary>Adds a region that the actor watches: its number, then its lowest and highest x and z.</summary>
    public static int AddRegion(nint L)
    {
        ActorAt(L).AddRegion(LuaNativeApi.lua_tointeger(L, 2), LuaNativeApi.ToFloat(L, 3), LuaNativeApi.ToFloat(L, 4), LuaNativeApi.ToFloat(L, 5), LuaNativeApi.ToFloat(L, 6));
        return 0;
    }

    public static int ClearRegions(nint L)
    {
        ActorAt(L).ClearRegions();
        return 0;
    }

    /// <summary>Calls a function after some seconds, once or again and again, with one argument.</summary>
    public static int AddTimer(nint L)
        => AddTimer(L, TimerKind.FrameTime, speed: 1f, callbackIndex: 4);

    /// <summary>As <see cref="AddTimer(nint)"/>, by a clock that runs at a speed of its own.</summary>
    public static int AddSkillTimer(nint L) => AddTimer(L, TimerKind.ScaledClock, LuaNativeApi.ToFloat(L, 4), callbackIndex: 5);

    public static int RemoveTimer(nint L)
    {
        ActorAt(L).RemoveTimer(LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int ResetTimer(nint L)
    {
        ActorAt(L).ResetTimer(LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int SetTimerSpeed(nint L)
    {
        TimerOwnerAt(L).SetTimerSpeed(LuaNativeApi.lua_tointeger(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    private static int AddTimer(nint L, TimerKind kind, float speed, int callbackIndex)
    {
        VXObjectComponent owner = TimerOwnerAt(L);
        int argument = LuaArgument.IsAbsent(L, callbackIndex + 1) ? LuaRefConst.NoRef : LuaArgument.Keep(L, callbackIndex + 1);
        return Give(L, owner.AddTimer(LuaNativeApi.ToFloat(L, 2), LuaNativeApi.lua_toboolean(L, 3), LuaArgument.Keep(L, callbackIndex), argument, kind, speed));
    }

    private static VXObjectComponent TimerOwnerAt(nint L)
    {
        nint address = LuaNativeApi.lua_touserdata(L, 1);
        if (!LuaHelper.TryGetObject(address, out _))
            throw new LuaException($"objptr {address}");
        GameObject owner = LuaArgument.Bound<GameObject>(L, 1);
        return owner.GetComponent<VXObjectComponent>() ?? throw new LuaException($"{owner.Name}has no VXObjectComponent");
    }

    private static VXObjectComponent ActorAt(nint L)
        => LuaArgument.Bound<GameObject>(L, 1).GetComponent<VXObjectComponent>() ?? throw new LuaException("Lua traceback:");

    /// <summary>The object that a function is about; none for one that is gone.</summary>
    private static GameObject? PresentAt(nint L)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found))
            throw new LuaException("Lua traceback:");
        return found is GameObject body && body.Exists() ? body : null;
    }

    private static ObjectComponentCallback? CallbackAt(nint L, int index)
    {
        if (LuaFunctionRef.FromArgument(L, index) is not { } function)
            return null;
        return reason =>
        {
            if (reason == ObjectBehaviorEndReason.Cleared)
                function.Release();
            else
                function.CallOnce((int)reason);
        };
    }

    /// <summary>Raises an error for the first argument that isn't of its type. A function may be left out.</summary>
    private static void CheckArguments(nint L, string function, params ReadOnlySpan<string> types)
    {
        for (int i = 1; i <= types.Length; i++)
        {
            bool isRight = types[i - 1] switch
            {
                "gameobject" => LuaNativeApi.lua_isuserdata(L, i),
                "vector3" or "Vector3" or "table" => LuaNativeApi.IsTable(L, i),
                "boolean" or "bool" => LuaNativeApi.IsBoolean(L, i),
                "string" => LuaNativeApi.lua_isstring(L, i),
                "function" => LuaNativeApi.lua_gettop(L) < i || LuaNativeApi.IsFunction(L, i),
                _ => LuaNativeApi.lua_isnumber(L, i),
            };
            if (!isRight)
                LuaArgument.Check(false, $"{function}: param {i} must be {types[i - 1]}");
        }
    }
}
