using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Dashes an actor to a place in a fixed time, or to what stands in the way.</summary>
public sealed class ChargeBehavior() : ObjectBehavior(ObjectBehaviorKind.Charge)
{
    private Vector3 _start;
    private Vector3 _end;
    private float _elapsed;
    private float _duration;
    private float _exponent;

    /// <summary>How fast its time goes by; 1 is as fast as the game's.</summary>
    public float TimeScale { get; set; } = 1f;

    /// <param name="seconds">How long it takes.</param>
    /// <param name="timeScale">See <see cref="TimeScale"/>.</param>
    /// <param name="exponent">1: steady; more: slow at first and fast in the end.</param>
    public void Init(Vector3 target, float seconds, float timeScale, float exponent)
    {
        _start = _end = Body!.Position;
        (_elapsed, _duration, TimeScale, _exponent) = (0f, seconds, timeScale, exponent);
        if (seconds > 0f)
        {
            SetTargetPos(target);
            return;
        }
        Log.Warning("Move time can not be 0 !!!!");
        Expect(null);
    }

    /// <summary>Goes somewhere else from here on, in the time that is left.</summary>
    public void SetTargetPos(Vector3 target)
    {
        _end = Body!.Position;
        if (!NavNative.IsValidPoint(_end.X, _end.Y, _end.Z))
            return;
        NavNative.RayTest(_end, target with { Y = _end.Y }, out Vector3 reached);
        _end = OnGround(reached);
    }

    /// <remarks>By the engine's time, which a skill may slow down.</remarks>
    protected override bool GoOn(Transform body, float seconds)
    {
        if (!(_duration > 0f))
            return true;
        _elapsed += Clock.FrameTime * TimeScale;
        bool hasEnded = _elapsed >= _duration;
        body.Position = hasEnded ? _end : VectorMath.Lerp(_start, _end, MathF.Pow(MathF.Max(_elapsed / _duration, 0f), _exponent));
        return hasEnded;
    }
}
