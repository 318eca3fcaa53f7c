using Client.Lua;
using Client.Timers;

namespace Client.Net.Session;

public sealed partial class VXGameSession
{
    /// <summary>Seconds between two looks at the ping.</summary>
    private const float PingCheckInterval = 15f;

    /// <summary>Least seconds between two reports of an end: scripts may connect anew in each, and the server may refuse at once.</summary>
    private const float ReportInterval = 1f;

    private readonly OvertimeCheck _overtime = new();
    private int _disconnectReason; // a DisconnectReason; set on any thread
    private float _lastPingCheck, _nextReport;
    private bool _hasWaitedToReport; // with the end of the link, for what came before it
    private double _lostPing; // when the ping was sent whose answer never came; 0: none

    /// <summary>Whether the scripts have heard of a lost link, and no ping has been answered since.</summary>
    private bool IsLossKnown => _lostPing > NetMan.PongTime;

    /// <summary>Milliseconds that the answer to a ping may take.</summary>
    public double PingLimit { get; set; } = 5000;

    /// <summary>Times that a check for lag has run out.</summary>
    public int LagTime { get; private set; }

    /// <summary>Begins to wait for something, or has got it.</summary>
    /// <param name="start">False ends the waiting, if it is for this.</param>
    /// <param name="id">What.</param>
    /// <param name="limit">Seconds after which it has taken too long.</param>
    public void DoOvertimeCheck(bool start, OvertimeCheckId id, float limit)
    {
        if (start)
            _overtime.Start(id, limit);
        else
            _overtime.Stop(id);
    }

    /// <summary>Tells what is being waited for.</summary>
    /// <param name="id">What.</param>
    /// <param name="limit">Seconds that it may take.</param>
    /// <param name="elapsed">Seconds that it has taken.</param>
    /// <returns>False when nothing is.</returns>
    public bool GetOvertimeCnt(out OvertimeCheckId id, out float limit, out float elapsed)
    {
        (id, limit, elapsed) = _overtime.State;
        return id != OvertimeCheckId.None;
    }

    /// <summary>Looks for what takes too long and tells the scripts of a lost link. Once a frame.</summary>
    public void Tick(float seconds)
    {
        TellOfDisconnect();
        OnOvertime(_overtime.TakeExpired());
        CheckPing();
    }

    /// <remarks>The scripts fetch messages after this, and the last one may say why the link ends: then its end waits a frame.</remarks>
    private void TellOfDisconnect()
    {
        if (Volatile.Read(ref _disconnectReason) == (int)DisconnectReason.None || Clock.UnscaledTime < _nextReport)
            return;
        _hasWaitedToReport = !_hasWaitedToReport && HasMessages;
        if (_hasWaitedToReport)
            return;
        _nextReport = Clock.UnscaledTime + ReportInterval;
        ScriptFunction.Call("OnDisConnect", Interlocked.Exchange(ref _disconnectReason, (int)DisconnectReason.None));
    }

    private void ReportDisconnect(DisconnectReason reason) => Interlocked.Exchange(ref _disconnectReason, (int)reason);

    private void OnOvertime(OvertimeCheckId id)
    {
        switch (id)
        {
            case OvertimeCheckId.None or OvertimeCheckId.Check2:
                return;
            case OvertimeCheckId.Connect:
                NetMan.Disconnect(isDeleted: false); // a late success must not surprise anybody
                ReportDisconnect(DisconnectReason.Ended);
                break;
            case OvertimeCheckId.Lag:
                LagTime++;
                break;
            default:
                ReportDisconnect(DisconnectReason.LinkLost);
                break;
        }
        Log.Info($"OnOvertimeHappen: {id} ");
    }

    private void CheckPing()
    {
        if (!_isConnected || Clock.UnscaledTime - _lastPingCheck <= PingCheckInterval)
            return;
        _lastPingCheck = Clock.UnscaledTime;
        double ping = NetMan.FirstOpenPing;
        if (NetMan.PingTime <= NetMan.PongTime || IsLossKnown || TimeUtil.GetMillisecondsFromEpoch() - ping < PingLimit)
            return;
        _lostPing = ping;
        ReportDisconnect(DisconnectReason.LinkLost);
    }
}
