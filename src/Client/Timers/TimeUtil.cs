namespace Client.Timers;

/// <summary>The server's clock as this device knows it, and the table of cool-downs.</summary>
/// <remarks>All clocks run in milliseconds since 1970, UTC; the members named after seconds derive theirs from them.</remarks>
public sealed class TimeUtil : WorldSystem
{
    /// <summary>Milliseconds added to every synchronisation for what the measured round trip misses.</summary>
    private const double SyncDelay = 50;

    /// <summary>Milliseconds since 1970; that clocks show dates after the year 9999 is a mistake.</summary>
    private const double LatestTime = 253_402_300_800_000;

    private static readonly double StartTime = GetMillisecondsFromEpoch();

    private readonly Dictionary<int, CoolDownData> _coolDowns = [];
    private double _syncStamp; // local; 0: never synchronised
    private double _serverTimeAtSync;
    private double _serverOffset;
    private int _timeError; // seconds between the whole seconds of both clocks
    private byte _moveStampSn;
    private int _timeZoneBias = -(int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalSeconds / 60;

    /// <summary>The clock of the server that the game is played on.</summary>
    public static TimeUtil Server => World.Current.System<TimeUtil>();

    /// <summary>The serial number that the scripts put on the player's movement reports.</summary>
    public static byte MoveStampSn { get => Server._moveStampSn; set => Server._moveStampSn = value; }

    public static float TimeScale { get => Clock.TimeScale; set => Clock.TimeScale = value; }

    /// <summary>The local clock, with fraction.</summary>
    public static double GetMillisecondsFromEpoch() => (DateTime.UtcNow - DateTime.UnixEpoch).TotalMilliseconds;

    public static double GetSecondsFromEpoch() => GetMillisecondsFromEpoch() / 1000;

    public static double GetMillisecondsSinceStart() => GetMillisecondsFromEpoch() - StartTime;

    /// <summary>Sets the server's clock by one of its answers.</summary>
    /// <param name="sendMs">When the request left, by the local clock; 0 when nobody knows.</param>
    /// <param name="serverMs">The server's time in its answer.</param>
    /// <param name="flag">Sent by the server, without effect.</param>
    public void OnServerTime(double sendMs, double serverMs, int flag)
    {
        if (!(serverMs is >= 0 and < LatestTime && sendMs is >= 0 and < LatestTime))
        {
            Log.Warning($"The server says that it is {serverMs} ms since 1970 (asked at {sendMs}); its clock stays as it was");
            return;
        }
        double now = GetMillisecondsFromEpoch();
        _syncStamp = sendMs != 0 ? sendMs : now;
        double roundTrip = now - _syncStamp;
        _serverTimeAtSync = serverMs;
        _serverOffset = roundTrip + serverMs + SyncDelay - now;
        _timeError = (int)(serverMs * 0.001) + (int)((roundTrip + SyncDelay - now) * 0.001);
        Log.Info($"SCTime    m_iTimeError = {_timeError}   iSeverTime = {serverMs}   dOffset ={roundTrip}");
    }

    /// <summary>The server's clock; the local one before the first synchronisation. Movement reports are stamped with it.</summary>
    public double GetServerMillisecondsTime() => GetMillisecondsFromEpoch() + _serverOffset;

    /// <summary>The server's clock in whole seconds.</summary>
    public int GetServerGMTTime() => _timeError + (int)GetSecondsFromEpoch();

    /// <summary>The server's clock in seconds with fraction; 0 before the first synchronisation.</summary>
    public double GetServerSeconds()
        => _syncStamp == 0 ? 0 : (_serverTimeAtSync + GetMillisecondsFromEpoch() - _syncStamp) / 1000;

    /// <summary>Minutes that local time lies behind UTC: -480 in China.</summary>
    public int GetTimeZoneBias() => _timeZoneBias;

    public void SetTimeZoneBias(int minutes) => _timeZoneBias = minutes;

    /// <summary>Adds or changes a cool-down. Seconds.</summary>
    public void AddCoolDownData(int id, float remaining, float total)
    {
        CoolDownData data = _coolDowns.GetOrMake(id);
        data.remaining = Math.Max(Math.Min(remaining, total), 0f);
        data.total = total;
    }

    /// <summary>The record of a cool-down, or none if it was never added; it stays and counts down.</summary>
    public CoolDownData? GetCoolDownData(int id) => _coolDowns.GetValueOrDefault(id);

    /// <summary>Counts the cool-downs down.</summary>
    /// <returns>Always true.</returns>
    public bool Tick(float seconds)
    {
        foreach (CoolDownData data in _coolDowns.Values)
        {
            if (data.remaining > 0f)
                data.remaining = Math.Clamp(data.remaining - seconds, 0f, data.remaining);
        }
        return true;
    }
}
