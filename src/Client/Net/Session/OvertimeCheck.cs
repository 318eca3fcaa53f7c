namespace Client.Net.Session;

/// <summary>Waits for one thing at a time. Any thread.</summary>
/// <remarks>Real time counts, however often somebody looks: a slowed or paused game waits no longer for its server.</remarks>
internal sealed class OvertimeCheck
{
    private readonly Lock _lock = new();
    private OvertimeCheckId _active;
    private float _limit; // seconds
    private float _start;

    public (OvertimeCheckId Id, float Limit, float Elapsed) State
    {
        get
        {
            lock (_lock)
                return (_active, _limit, Clock.UnscaledTime - _start);
        }
    }

    /// <summary>Begins to wait, in place of what was waited for before.</summary>
    public void Start(OvertimeCheckId id, float limit)
    {
        lock (_lock)
            (_active, _limit, _start) = (id, limit, Clock.UnscaledTime);
    }

    /// <summary>Ends the waiting, if it is for this.</summary>
    public void Stop(OvertimeCheckId id)
    {
        lock (_lock)
        {
            if (_active == id)
                _active = OvertimeCheckId.None;
        }
    }

    /// <returns>What has taken too long; <see cref="OvertimeCheckId.None"/> while all is well.</returns>
    public OvertimeCheckId TakeExpired()
    {
        lock (_lock)
        {
            if (_active == OvertimeCheckId.None || Clock.UnscaledTime - _start < _limit)
                return OvertimeCheckId.None;
            OvertimeCheckId expired = _active;
            _active = OvertimeCheckId.None;
            return expired;
        }
    }
}
