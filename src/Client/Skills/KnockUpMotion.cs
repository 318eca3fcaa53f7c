namespace Client.Skills;

/// <summary>Lifts a struck object straight up and lets it sink back. The ground is at height 0.</summary>
public sealed class KnockUpMotion
{
    private const float HighestTop = 8f;

    /// <summary>Near enough to the top to count as there.</summary>
    private const float TopTolerance = 0.05f;

    /// <summary>Units per second.</summary>
    private const float FallSpeed = 4.9f;
    private const float LandingHeight = 0.5f;

    /// <summary>Game time stands almost still for a moment when a rise is over in one step.</summary>
    private const float ImpactTimeScale = 0.1f;

    private readonly GameObject? _target;
    private float _currentHeight;
    private float _baseHeight;
    private float _topHeight;
    private float _targetHeight;
    private float _duration;
    private bool _isChained;

    /// <param name="height">The height that the object is at.</param>
    /// <param name="rise">How far it goes up from there.</param>
    /// <param name="duration">Multiplies the speed of the rise.</param>
    /// <param name="chained">Whether it rises at all, from where the last rise ended; else it only falls.</param>
    /// <param name="target">The object that is moved.</param>
    public KnockUpMotion(float height, float rise, float duration, bool chained, GameObject? target)
    {
        _target = target;
        Restart(height, rise, duration, chained);
    }

    public float GetHeight() => _currentHeight;

    public float GetTopHeight() => _topHeight;

    public float GetDuration() => _duration;

    public bool GetMode() => _isChained;

    public void Restart(float height, float rise, float duration, bool chained)
    {
        _currentHeight = height;
        _isChained = chained;
        _duration = duration;
        if (chained)
            _baseHeight = _topHeight;
        _topHeight = Math.Clamp(height + rise, 0f, HighestTop);
        _targetHeight = chained ? _topHeight : _baseHeight;
    }

    public void Tick(float seconds)
    {
        if (!_target.Exists())
            return;
        Transform transform = _target.Transform;
        if (transform.Position.Y != _currentHeight)
            transform.Position = transform.Position with { Y = _currentHeight };

        float left = _targetHeight - _currentHeight;
        if (_currentHeight < HighestTop && left is >= TopTolerance and <= HighestTop)
            Rise(transform, seconds);
        else if (transform.Position.Y > 0f)
            Fall(transform.Position.Y, seconds);
    }

    private void Rise(Transform transform, float seconds)
    {
        float step = _duration * ((_baseHeight + _topHeight) * 0.5f * seconds);
        if (step >= _targetHeight)
            Clock.TimeScale = ImpactTimeScale;
        transform.Position += Axis.Up * Math.Clamp(step, 0f, _targetHeight);
        _currentHeight = transform.Position.Y;
    }

    private void Fall(float height, float seconds)
    {
        Clock.TimeScale = 1f;
        if (height < LandingHeight)
        {
            _isChained = false;
            _currentHeight = _baseHeight = _topHeight = _targetHeight = 0f;
            return;
        }
        _currentHeight -= FallSpeed * seconds;
        _targetHeight = _currentHeight;
    }
}
