namespace Client.Timers;

/// <summary>Fires after a time or after a number of ticks, once or again and again.</summary>
public sealed class IntervalTimer
{
    /// <summary>Runs each time the timer fires, before it is reset.</summary>
    public Action? callback;

    private readonly bool _countsTicks; // else seconds
    private double _period; // 0: it never fires
    private double _passed;
    private bool _isStopped;
    private bool _repeats;

    /// <param name="period">Seconds until it fires.</param>
    public IntervalTimer(float period) => _period = period;

    /// <param name="callCount">Ticks until it fires.</param>
    public IntervalTimer(int callCount) => (_period, _countsTicks) = (callCount, true);

    public void SetRepeat(bool on) => _repeats = on;

    /// <summary>Starts counting anew, also after it has fired for the last time.</summary>
    public void Restart() => (_passed, _isStopped) = (0, false);

    /// <summary>Makes it a timer that never fires.</summary>
    public void Reset() => _period = _passed = 0;

    /// <returns>Whether it fired.</returns>
    public bool Tick(float seconds)
    {
        if (_isStopped || _period <= 0)
            return false;
        _passed += _countsTicks ? 1 : seconds;
        if (_passed < _period)
            return false;
        callback?.Invoke();
        _passed = 0;
        _isStopped = !_repeats;
        return true;
    }
}
