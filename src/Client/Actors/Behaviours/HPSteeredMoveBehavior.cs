using Client.Actors.Reports;
using Client.Input;
using Client.UI;
using Client.Worlds.Ground;
using Engine.Animation;
using Engine.Rendering.Materials;

namespace Client.Actors.Behaviours;

/// <summary>Moves the player's own actor in a direction over the ground, along its border where one is in the way, until told otherwise.</summary>
public abstract class HPSteeredMoveBehavior(ObjectBehaviorKind kind) : HostMoveBehavior(kind)
{
    /// <summary>Degrees. A smaller turn is made at once.</summary>
    private const float SmallTurn = 10f;

    /// <summary>The part of a larger turn that is made in a second, as if it were never less.</summary>
    private const float TurnSpeed = 10f;

    /// <summary>The part of a step that must lead along a border, or he stands before it.</summary>
    private const float LeastAlong = 0.05f;

    /// <summary>How many times faster he goes along a border than his push leads there, up to his full speed.</summary>
    private const float Ease = 1.5f;

    /// <summary>Borders that he meets in a step.</summary>
    private const int MostTurns = 4;

    private float _speed;
    private bool _usePacket;
    private bool _turnToMove;

    /// <summary>Looked for again once it has gone: the model changes with clothes and mounts.</summary>
    private ClipDriver? Animation => field.Exists() ? field : field = Body!.GameObject.GetComponentInChildren<ClipDriver>();

    /// <param name="speed">Metres per second.</param>
    /// <param name="usePacket">Whether reports take the smaller form.</param>
    /// <param name="turnToMove">Whether the actor looks where it goes.</param>
    public void Init(float speed, bool usePacket, bool turnToMove)
        => (_speed, _usePacket, _turnToMove) = (speed, usePacket, turnToMove);

    public override void Finish(bool isReplaced)
    {
        if (!isReplaced)
            ReportMove(hasStopped: true);
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        MoveBehaviourUtil.Elapsed += seconds;
        Vector3 position = body.Position;
        Shader.SetGlobalVector("_Obstacle", new(position, 1f));
        if (GUIRoot.FindJoystick() is not { } joystick)
            return false;
        Vector3 direction = DirectionOf(joystick);
        if (_turnToMove)
            Turn(direction, seconds);
        Step(position, direction * (_speed * seconds));
        return false;
    }

    /// <summary>The direction to go in; its length is the part of the speed.</summary>
    protected abstract Vector3 DirectionOf(VirtualJoystick joystick);

    private void Turn(Vector3 direction, float seconds)
    {
        Vector3 facing = Body!.Forward.Flat();
        Body.Forward = VectorMath.Angle(direction, facing) < SmallTurn ? direction : VectorMath.Slerp(facing, direction, seconds * TurnSpeed);
    }

    private void Step(Vector3 position, Vector3 step)
    {
        if (!IsWalkable(position)) // he was put beside the ground, and would stand there for good
            position = NearestGround(position);
        Vector3 next = Slide(position, step);
        bool isCaught = !step.IsZero() && (next - position).Flat().Length() < step.Length() * LeastAlong;
        Body!.Position = OnGround(isCaught ? position : next);
        if (isCaught || MoveBehaviourUtil.IsSendDue())
            ReportMove(isCaught);
    }

    /// <summary>Where a step ends that turns along each border it meets, and gets the shorter the straighter it leads against one.</summary>
    private static Vector3 Slide(Vector3 position, Vector3 step)
    {
        Vector3 rest = step.Flat();
        for (int turn = 0; turn < MostTurns && !rest.IsZero(); turn++)
        {
            NavNative.RayNormalTest(position, position + rest, out Vector3 end, out Vector3 border);
            float length = rest.Length(), left = MathF.Max(length - (end - position).Flat().Length(), 0f);
            position = end;
            if (border.IsZero())
                break;
            Vector3 along = rest / length;
            along -= border * Vector3.Dot(along, border);
            rest = along.Normalized() * (left * MathF.Min(along.Length() * Ease, 1f));
            if (Vector3.Dot(rest, step) <= 0f)
                break; // a corner: no way back
        }
        return position;
    }

    /// <remarks>Something without animation is no player that others would see.</remarks>
    private void ReportMove(bool hasStopped)
    {
        if (!IsReporting || !Body.Exists() || Animation is null)
            return;
        Report(Body.Forward.Flat().Normalized(), _speed, hasStopped, _usePacket);
        CountReport(hasStopped);
    }
}
