using Client.Actors.Reports;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Walks the player's own actor straight to a place, until something stands in the way.</summary>
public sealed class HPAutoMoveBehavior() : HostMoveBehavior(ObjectBehaviorKind.HPAutoMove)
{
    /// <summary>Metres ahead in which the end of the walkable ground ends the walk.</summary>
    private const float ObstacleProbeDistance = 0.5f;

    /// <summary>Metres. Within these it is as good as there.</summary>
    private const float Near = 0.2f;

    /// <summary>Metres by which something else may have moved the actor before it aims anew.</summary>
    private const float Displacement = 0.1f;

    private Vector3 _target;
    private float _speed;
    private Vector3 _direction;
    private float _remaining;
    private Vector3 _lastPosition;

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
        Vector3 position = body.Position, place = OnGround(position + _direction * step);
        if (_remaining <= step)
        {
            body.Position = place;
            ReportMove(hasStopped: true);
            return true;
        }
        if (Vector3.Distance(position, _lastPosition) > Displacement)
        {
            Aim();
            return false;
        }
        if (!NavNative.IsValidPoint(place.X, place.Y, place.Z) && IsBorderAhead(position))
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

    /// <remarks>Whoever stands beside the ground meets none, and so comes back onto it.</remarks>
    private bool IsBorderAhead(Vector3 position)
    {
        NavNative.RayNormalTest(position, position + _direction * ObstacleProbeDistance, out _, out Vector3 normal);
        return !normal.IsZero();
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
    }

    private void ReportMove(bool hasStopped)
    {
        Vector3 position = Body!.Position;
        if (!IsReporting || !NavNative.IsValidPoint(position.X, position.Y, position.Z))
            return;
        Report(_direction, _speed, hasStopped, usePacket: false);
        MoveBehaviourUtil.ResetSendClock();
    }
}
