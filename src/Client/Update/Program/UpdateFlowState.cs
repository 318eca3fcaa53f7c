using Client.Worlds.Ground;

namespace Client.Update.Program;

/// <summary>What an update needs to know of the run, also from its worker thread: whether the process has just come back.</summary>
public static class UpdateFlowState
{
    /// <summary>Seconds between two frames that mean that the process was suspended, and how long it then counts as just resumed.</summary>
    public const double SuspendedAfter = 4.0;

    private static double _lastTickTime;
    private static double _resumeTime;
    private static volatile bool _isOnCarrierNetwork;

    /// <summary>Whether the kind of network is looked up each frame.</summary>
    public static bool FollowsNetwork { get; set; } = true;

    public static double GetLastTickTime() => Volatile.Read(ref _lastTickTime);

    public static void SetLastTickTime(double seconds) => Volatile.Write(ref _lastTickTime, seconds);

    public static void SetResumeTime(double seconds) => Volatile.Write(ref _resumeTime, seconds);

    public static bool IsOnCarrierNetwork() => _isOnCarrierNetwork;

    public static void SetOnCarrierNetwork(bool isOnCarrierNetwork) => _isOnCarrierNetwork = isOnCarrierNetwork;

    public static bool IsProcessJustResumed()
    {
        double now = GroundProbe.GetTime();
        return now - Volatile.Read(ref _resumeTime) < SuspendedAfter || now - GetLastTickTime() > SuspendedAfter;
    }
}
