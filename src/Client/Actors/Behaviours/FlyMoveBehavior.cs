namespace Client.Actors.Behaviours;

/// <summary>Carries an actor straight to a place at its own height, and sets it down there.</summary>
public sealed class FlyMoveBehavior() : ObjectBehavior(ObjectBehaviorKind.FlyMove)
{
    private Vector3 _target;
    private Vector3 _direction;
    private float _speed;
    private float _remaining;

    public override int MostKept => 100;

    /// <param name="speed">Metres per second.</param>
    public void Init(Vector3 target, float speed)
    {
        Vector3 offset = (target - Body!.Position).Flat();
        (_target, _speed, _direction, _remaining) = (target, speed, offset.Normalized(), offset.Length());
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        float step = _speed * seconds;
        if (_remaining <= step)
        {
            body.Position = _target;
            return true;
        }
        _remaining -= step;
        body.Position += _direction * step;
        body.Forward = _direction;
        return false;
    }
}
