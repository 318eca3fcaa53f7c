using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Walks the player's own actor over the ground to a place. Nobody hears of it but the scripts that asked for it.</summary>
public sealed class HPMoveBehavior() : ObjectBehavior(ObjectBehaviorKind.HPMove)
{
    private Vector3 _target;
    private float _speed;
    private Vector3 _direction;

    public override int MostKept => 2;

    /// <inheritdoc cref="FlyMoveBehavior.Init"/>
    public void Init(Vector3 target, float speed)
    {
        (_target, _speed) = (target, speed);
        _direction = Body!.Forward.Flat().Normalized(); // for a target under its feet
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        Vector3 position = body.Position, offset = (_target - position).Flat();
        if (!offset.IsZero())
            _direction = offset.Normalized();
        float step = _speed * seconds;
        bool hasArrived = offset.Length() <= step;
        Vector3 next = OnGround(position + _direction * step);
        if (hasArrived && !NavNative.IsValidPoint(next.X, next.Y, next.Z))
            next = OnGround(_target with { Y = position.Y });
        body.Position = next;
        return hasArrived;
    }
}
