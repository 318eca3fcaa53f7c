using Client.Timers;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Walks an actor over the ground to a place that a server has told, a little faster when the message was late.</summary>
public sealed class MoveBehavior() : ObjectBehavior(ObjectBehaviorKind.Move)
{
    /// <summary>Metres. Somebody this near stands at the target.</summary>
    private const float Near = 0.0001f;

    private Vector3 _target;
    private Vector3 _direction;
    private float _speed;
    private float _remaining;
    private float _climb; // metres per second

    public override int MostKept => 100;

    /// <summary>For users without an actor's component.</summary>
    public void BindTransform(Transform transform) => Body = transform;

    /// <param name="start">Where the server saw it start.</param>
    /// <param name="direction">Where the server saw it go, as an angle of 65536 steps a turn.</param>
    /// <param name="speed">Metres per second.</param>
    /// <param name="timeStamp">When the server saw it start, in its milliseconds.</param>
    public void Init(Vector3 target, Vector3 start, int direction, float speed, double timeStamp)
    {
        Vector3 position = Body!.Position, offset = (target - position).Flat();
        _target = target;
        _direction = offset.Normalized();
        _remaining = offset.Length();

        float walked = (float)((TimeUtil.Server.GetServerMillisecondsTime() - timeStamp) / 1000) * speed;
        float whole = (target - start).Flat().Length();
        Vector3 expected = walked >= whole ? target : start + GroundProbe.Angle16ToDir(direction) * walked;
        _speed = CatchUp(speed, (target - expected).Flat().Length());
        _climb = _remaining > 0.05f && _speed > 0f ? (target.Y - position.Y) * _speed / _remaining : 0f;
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        float step = _speed * seconds;
        if (!(step < _remaining)) // also for a speed that is no number, or it would never end
        {
            body.Position = OnGround(_target);
            _remaining = 0f;
            return true;
        }
        _remaining -= step;
        Vector3 position = body.Position + _direction * step;
        position.Y += _climb * seconds;
        if (Owner is { LockTarget: false })
            body.Forward = _direction;
        body.Position = OnGround(position);
        return _remaining < Near;
    }

    /// <summary>The speed at which it arrives when it should.</summary>
    /// <param name="speed">As the server said.</param>
    /// <param name="due">Metres that it should still have to go.</param>
    private float CatchUp(float speed, float due)
    {
        if (due <= 0.01f)
            return _remaining > 4f ? 2f * speed : speed;
        float lag = MathF.Abs(_remaining - due);
        float most = lag > 3f * speed ? 2f : lag > speed / 5f ? 1.1f : 1f;
        return MathF.Min(_remaining / (due / speed + 0.1f), most * speed);
    }
}
