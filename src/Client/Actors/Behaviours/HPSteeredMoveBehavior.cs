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

    /// <summary>Metres kept from a border.</summary>
    private const float BorderDistance = 0.05f;

    /// <summary>The part of a step that must lead along a border, or he stands before it.</summary>
    private const float LeastAlong = 0.2f;

    /// <summary>Seconds in which a way along a border is taken up.</summary>
    private const float SlideSmoothTime = 0.02f;

    private float _speed;
    private bool _usePacket;
    private bool _turnToMove;
    private Vector3 _slideVelocity;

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
        Step(position, direction * (_speed * seconds), seconds);
        return false;
    }

    /// <summary>The direction to go in; its length is the part of the speed.</summary>
    protected abstract Vector3 DirectionOf(VirtualJoystick joystick);

    private void Turn(Vector3 direction, float seconds)
    {
        Vector3 facing = Body!.Forward.Flat();
        Body.Forward = VectorMath.Angle(direction, facing) < SmallTurn ? direction : VectorMath.Slerp(facing, direction, seconds * TurnSpeed);
    }

    private void Step(Vector3 position, Vector3 step, float seconds)
    {
        if (!IsWalkable(position)) // he was put beside the ground, and would stand there for good
            position = NearestGround(position);
        Vector3 next = OnGround(position + step);
        if (!IsWalkable(next))
        {
            NavNative.RayNormalTest(position, next, out Vector3 border, out Vector3 normal);
            Vector3 along = (border + normal * BorderDistance - position).Normalized();
            float distance = Vector3.Distance(next, position);
            next = position + along * distance;
            bool leadsOn = IsWalkable(next);
            if (!leadsOn) // a part of a step away from the border, that way still leads into it
            {
                Vector3 rest = step - normal * Vector3.Dot(step, normal);
                next = position + rest.Normalized() * distance;
                leadsOn = rest.Length() >= distance * LeastAlong && IsWalkable(next);
            }
            if (!leadsOn)
            {
                ReportMove(hasStopped: true);
                return;
            }
            next = VectorMath.SmoothDamp(position, OnGround(next), ref _slideVelocity, SlideSmoothTime, seconds);
        }
        Body!.Position = next;
        if (MoveBehaviourUtil.IsSendDue())
            ReportMove(hasStopped: false);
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
