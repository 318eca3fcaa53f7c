namespace Client.Timers;

/// <summary>Fires after a time or after a number of ticks, once or again and again.</summary>
public sealed class IntervalTimer
{
    /// <summary>Runs each time the timer fires, before it is reset.</summary>
    public Action? callback;

    private float _period; // seconds; 0: doesn't count time
    private float _accumulatedTime;
    private int _callCount; // 0: doesn't count ticks
    private int _counter;
    private bool _isStopped;
    private bool _repeats;

    /// <param name="period">Seconds until it fires.</param>
    public IntervalTimer(float period) => _period = period;

    /// <param name="callCount">Ticks until it fires.</param>
    public IntervalTimer(int callCount) => _callCount = callCount;

    public void SetRepeat(bool on) => _repeats = on;

    /// <summary>Starts counting anew, also after it has fired for the last time.</summary>
    public void Restart()
    {
        _accumulatedTime = 0f;
        _counter = 0;
        _isStopped = false;
    }

    /// <summary>Makes it a timer that never fires.</summary>
    public void Reset()
    {
        _period = _accumulatedTime = 0f;
        _callCount = _counter = 0;
    }

    /// <returns>Whether it fired.</returns>
    public bool Tick(float seconds)
    {
        if (_isStopped || (_period == 0f && _callCount == 0))
            return false;
        if (_period > 0f)
            _accumulatedTime += seconds;
        else if (_callCount > 0)
            _counter++;
        bool isDue = (_accumulatedTime > 0f && _accumulatedTime >= _period) || (_callCount >= 1 && _counter >= _callCount);
        if (!isDue)
            return false;
        callback?.Invoke();
        _accumulatedTime = 0f;
        _counter = 0;
        _isStopped = !_repeats;
        return true;
    }
}
