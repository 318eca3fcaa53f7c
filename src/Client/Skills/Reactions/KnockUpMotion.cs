namespace Client.Skills.Reactions;

/// <summary>Lifts a struck object straight up and lets it sink back to where its parent stands.</summary>
/// <remarks>All heights are above that ground, which is at height 0 of the world for an object without a parent.</remarks>
public sealed class KnockUpMotion
{
    private const float HighestTop = 8f;

    /// <summary>Near enough to the top to count as there.</summary>
    private const float TopTolerance = 0.05f;

    /// <summary>Seconds. A slower rise is none: its object would hang in the air.</summary>
    private const float LongestRise = 20f;

    /// <summary>Units per second.</summary>
    private const float FallSpeed = 4.9f;
    private const float LandingHeight = 0.5f;

    /// <summary>Game time stands almost still for a moment when a rise is over in one step.</summary>
    private const float ImpactTimeScale = 0.1f;

    private readonly GameObject? _target;
    private float _lastHeight; // a fixed step ago
    private float _currentHeight;
    private float _baseHeight;
    private float _topHeight;
    private float _targetHeight;
    private float _duration;
    private bool _isChained;
    private bool _isOver;
    private bool _slowsTime;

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

    /// <summary>The object that is moved; none once that is gone.</summary>
    public GameObject? Target => _target.Exists() ? _target : null;

    /// <summary>Units per second.</summary>
    private float RiseSpeed => _duration * (_baseHeight + _topHeight) * 0.5f;

    public float GetHeight() => _currentHeight;

    public float GetTopHeight() => _topHeight;

    public float GetDuration() => _duration;

    public bool GetMode() => _isChained;

    public void Restart(float height, float rise, float duration, bool chained)
    {
        _lastHeight = _currentHeight = height;
        _isChained = chained;
        _duration = duration;
        if (chained)
            _baseHeight = _topHeight;
        _topHeight = Math.Clamp(height + rise, 0f, HighestTop);
        _targetHeight = chained ? _topHeight : _baseHeight;
        if (!(RiseSpeed * LongestRise >= _targetHeight - height))
            _targetHeight = height;
        _isOver = false;
    }

    public void Tick(float seconds)
    {
        if (_isOver)
            return;
        if (!_target.Exists())
        {
            Stop();
            return;
        }
        _lastHeight = _currentHeight;
        float left = _targetHeight - _currentHeight;
        if (_currentHeight < HighestTop && left is >= TopTolerance and <= HighestTop)
            Rise(seconds);
        else if (_currentHeight > 0f)
            Fall(seconds);
        else
            Stop();
        Lift(_target.Transform, _currentHeight);
    }

    /// <summary>Shows the object between its last two steps: pictures come at other times than those.</summary>
    /// <param name="share">How much of the way to the newest one is over.</param>
    public void Show(float share)
    {
        if (!_isOver && _target.Exists())
            Lift(_target.Transform, Scalar.LerpClamped(_lastHeight, _currentHeight, share));
    }

    /// <summary>Leaves the object alone until the next start.</summary>
    public void Stop()
    {
        _isOver = true;
        ResumeTime();
    }

    private void Rise(float seconds)
    {
        float step = RiseSpeed * seconds;
        if (step >= _targetHeight && !_slowsTime)
        {
            _slowsTime = true;
            Clock.TimeScale *= ImpactTimeScale;
        }
        _currentHeight += Math.Clamp(step, 0f, _targetHeight);
    }

    private void Fall(float seconds)
    {
        ResumeTime();
        if (_currentHeight < LandingHeight)
        {
            _isChained = false;
            _currentHeight = _baseHeight = _topHeight = _targetHeight = 0f;
            return;
        }
        _currentHeight -= FallSpeed * seconds;
        _targetHeight = _currentHeight;
    }

    /// <remarks>Takes back only what this motion did: others may let time run slower too.</remarks>
    private void ResumeTime()
    {
        if (_slowsTime)
            Clock.TimeScale /= ImpactTimeScale;
        _slowsTime = false;
    }

    private static void Lift(Transform target, float height)
    {
        height += target.Parent?.Position.Y ?? 0f;
        if (target.Position.Y != height)
            target.Position = target.Position with { Y = height };
    }
}
