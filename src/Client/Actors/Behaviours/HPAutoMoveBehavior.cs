using Client.Actors.Reports;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Walks the player's own actor straight to a place, until something stands in the way.</summary>
public sealed class HPAutoMoveBehavior() : HostMoveBehavior(ObjectBehaviorKind.HPAutoMove)
{
    /// <summary>Metres by which the straight way may leave the ground. He stays on it and goes along its border there.</summary>
    /// <remarks>A corner that one cuts doesn't end a walk. What stands in the way goes deeper: it keeps a body's radius free around it.</remarks>
    private const float Graze = 0.3f;

    /// <summary>Metres. Within these it is as good as there.</summary>
    private const float Near = 0.2f;

    /// <summary>Metres by which something else may have moved the actor before it aims anew.</summary>
    private const float Displacement = 0.1f;

    private Vector3 _target;
    private float _speed;
    private Vector3 _direction;
    private float _remaining;
    private Vector3 _lastPosition;
    private Vector3 _aside; // from the straight way to where he is

    /// <inheritdoc cref="FlyMoveBehavior.Init"/>
    public void Init(Vector3 target, float speed)
    {
        (_target, _speed) = (target, speed);
        Aim();
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        MoveBehaviourUtil.Elapsed += seconds;
        float step = _speed * seconds;
        Vector3 position = body.Position, place = OnGround(position - _aside + _direction * step);
        bool isLeaving = !IsWalkable(place) && IsWalkable(position); // whoever stands beside the ground may come back onto it
        if (_remaining <= step)
        {
            if (isLeaving)
                NavNative.RayTest(position, place, out place); // or nobody would hear of the end
            body.Position = OnGround(place);
            ReportMove(hasStopped: true);
            return true;
        }
        if (Vector3.Distance(position, _lastPosition) > Displacement)
        {
            Aim();
            return false;
        }
        Vector3 way = place;
        if (isLeaving)
            place = OnGround(NearestGround(place));
        _aside = (place - way).Flat();
        if (_aside.Length() > Graze)
        {
            EndReason = ObjectBehaviorEndReason.Blocked;
            return true;
        }
        body.Position = _lastPosition = place;
        _remaining -= step;
        if (MoveBehaviourUtil.IsSendDue())
            ReportMove(hasStopped: false);
        return false;
    }

    private void Aim()
    {
        Vector3 position = Body!.Position, way = _target - position;
        bool isNear = way.Length() < Near;
        way = (way.IsZero() ? Body.Forward : way).Flat();
        _direction = way.Normalized();
        _remaining = isNear ? -1f : way.Length();
        Body.Forward = _direction;
        _lastPosition = position;
        _aside = default;
    }

    private void ReportMove(bool hasStopped)
    {
        if (!IsReporting || !IsWalkable(Body!.Position))
            return;
        Report(_direction, _speed, hasStopped, usePacket: false);
        MoveBehaviourUtil.ResetSendClock();
    }
}
