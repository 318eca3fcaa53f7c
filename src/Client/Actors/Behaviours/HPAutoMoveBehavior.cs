using Client.Actors.Reports;

namespace Client.Actors.Behaviours;

/// <summary>Walks the player's own actor straight to a place, until something stands in the way.</summary>
public sealed class HPAutoMoveBehavior() : HostMoveBehavior(ObjectBehaviorKind.HPAutoMove)
{
    /// <summary>Metres by which the straight path may leave the ground. He stays on it and goes along its border there.</summary>
    /// <remarks>A corner that one cuts doesn't end a walk. What stands in the way goes deeper: it keeps a body's radius free around it.</remarks>
    private const float Graze = 0.3f;

    /// <summary>Metres that are tested at once, and the most tests for a step: long frames would carry him through walls.</summary>
    private const float LongestPart = 0.25f, MostParts = 16f;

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
        float step = _speed * seconds, part = MathF.Max(LongestPart, step / MostParts);
        bool isLast = _remaining <= step, isFree = true;
        if (!isLast && Vector3.Distance(body.Position, _lastPosition) > Displacement)
        {
            Aim();
            return false;
        }
        for (float rest = step; rest > 0f && isFree; rest -= part)
            isFree = Advance(body, MathF.Min(rest, part));
        _lastPosition = body.Position;
        if (!isFree && _remaining > 0f)
        {
            EndReason = ObjectBehaviorEndReason.Blocked;
            return true;
        }
        if ((isLast || MoveBehaviourUtil.IsSendDue()) && IsReporting && IsWalkable(body.Position))
        {
            Report(_direction, _speed, hasStopped: isLast, usePacket: false);
            MoveBehaviourUtil.ResetSendClock();
        }
        return isLast;
    }

    /// <remarks>Whoever stands beside the ground may go anywhere, and so comes back onto it.</remarks>
    /// <returns>False when something stands in the way.</returns>
    private bool Advance(Transform body, float distance)
    {
        Vector3 position = body.Position, straight = OnGround(position - _aside + _direction * distance);
        Vector3 next = IsWalkable(straight) || !IsWalkable(position) ? straight : OnGround(NearestGround(straight));
        Vector3 aside = (next - straight).Flat();
        if (aside.Length() > Graze)
            return false;
        (body.Position, _aside) = (next, aside);
        _remaining -= distance;
        return true;
    }

    private void Aim()
    {
        Vector3 position = Body!.Position, offset = _target - position;
        bool isNear = offset.Length() < Near;
        offset = (offset.IsZero() ? Body.Forward : offset).Flat();
        _direction = offset.Normalized();
        _remaining = isNear ? -1f : offset.Length();
        Body.Forward = _direction;
        _lastPosition = position;
        _aside = default;
    }
}
