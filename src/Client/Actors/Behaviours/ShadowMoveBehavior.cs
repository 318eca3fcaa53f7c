using Client.Actors.Reports;
using Client.Timers;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Moves another player's actor by dead reckoning: it extrapolates the server's last report.</summary>
public sealed class ShadowMoveBehavior() : ObjectBehavior(ObjectBehaviorKind.ShadowMove)
{
    /// <summary>Seconds that it goes on without news.</summary>
    private const float MostExtrapolation = 0.1f;

    /// <summary>Metres from which it hurries, and from which it is simply put there.</summary>
    private const float FarBehind = 10f, TooFarBehind = 40f;

    private Vector3 _target;
    private Vector3 _facing;
    private float _speed;
    private int _state;
    private float _extrapolated;

    public override bool TakesNews => true;

    /// <remarks>It ends whenever the actor is where the last news put it.</remarks>
    public override int MostKept => 100;

    /// <summary>Takes news, also while it runs.</summary>
    /// <param name="target">Where the actor was.</param>
    /// <param name="direction">Where it looked, as an angle of 65536 steps a turn.</param>
    /// <param name="speed">Metres per second.</param>
    /// <param name="timeStamp">When, in the server's milliseconds.</param>
    /// <param name="state"><see cref="MoveReport.Stopped"/>: it stands exactly there.</param>
    public void Init(Vector3 target, int direction, float speed, double timeStamp, int state)
    {
        _target = OnGround(target);
        _facing = GroundProbe.Angle16ToDir(direction);
        (_speed, _state) = (speed, state);
        if (state != MoveReport.Stopped)
            Extrapolate((float)((TimeUtil.Server.GetServerMillisecondsTime() - timeStamp) / 1000));
    }

    public override void Finish(bool isReplaced) => _extrapolated = 0f;

    protected override bool GoOn(Transform body, float seconds)
    {
        if (_state != MoveReport.Stopped && _extrapolated < MostExtrapolation)
        {
            Extrapolate(seconds);
            _extrapolated += seconds;
        }
        return Step(seconds);
    }

    private void Extrapolate(float seconds)
    {
        Vector3 position = OnGround(_target + _facing * (_speed * seconds));
        if (NavNative.IsValidPoint(position.X, position.Y, position.Z))
            _target = position;
    }

    private bool Step(float seconds)
    {
        Vector3 position = Body!.Position, offset = (_target - position).Flat();
        float distance = offset.Length(), step = _speed * seconds * (distance > FarBehind ? 2f : 1f);
        if (!(distance <= TooFarBehind && distance > step)) // also for a speed that is no number
        {
            Body.Forward = _facing;
            Body.Position = _target;
            return true;
        }
        offset /= distance;
        Vector3 ahead = position + Body.Forward * step;
        if (NavNative.IsValidPoint(ahead.X, ahead.Y, ahead.Z))
            Body.Forward = offset;
        Body.Position = OnGround(position + offset * step);
        return false;
    }
}
