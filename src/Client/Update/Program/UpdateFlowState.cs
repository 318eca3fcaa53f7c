using Client.Worlds.Ground;

namespace Client.Update.Program;

/// <summary>What an update needs to know of the run, also from its worker thread: whether the process has just come back.</summary>
public sealed class UpdateFlowState : WorldSystem
{
    /// <summary>Seconds between two frames that mean that the process was suspended, and how long it then counts as just resumed.</summary>
    public const double SuspendedAfter = 4.0;

    private double _lastTickTime;
    private double _resumeTime;
    private volatile bool _isOnCarrierNetwork;
    private bool _followsNetwork = true;

    /// <summary>Whether the kind of network is looked up each frame.</summary>
    public static bool FollowsNetwork { get => Running._followsNetwork; set => Running._followsNetwork = value; }

    internal bool HasCarrierNetwork => _isOnCarrierNetwork;

    internal bool HasJustResumed
    {
        get
        {
            double now = GroundProbe.GetTime();
            return now - Volatile.Read(ref _resumeTime) < SuspendedAfter || now - Volatile.Read(ref _lastTickTime) > SuspendedAfter;
        }
    }

    private static UpdateFlowState Running => World.Current.System<UpdateFlowState>();

    public static double GetLastTickTime() => Volatile.Read(ref Running._lastTickTime);

    public static void SetLastTickTime(double seconds) => Volatile.Write(ref Running._lastTickTime, seconds);

    public static void SetResumeTime(double seconds) => Volatile.Write(ref Running._resumeTime, seconds);

    public static bool IsOnCarrierNetwork() => Running.HasCarrierNetwork;

    public static void SetOnCarrierNetwork(bool isOnCarrierNetwork) => Running._isOnCarrierNetwork = isOnCarrierNetwork;

    public static bool IsProcessJustResumed() => Running.HasJustResumed;
}
