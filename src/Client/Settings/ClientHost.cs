namespace Client.Settings;

/// <summary>What the whole client shares: the switches and paths of the build, the time of the frame, and a place for routines.</summary>
/// <remarks>The entry component, which starts everything, is the only one. Everybody else finds it here, below all that reads it.</remarks>
public abstract partial class ClientHost : ScriptComponent
{
    /// <summary>The resolutions that the interface was drawn for.</summary>
    public static readonly Vector2[] screensize = [new(1920f, 1080f), new(1280f, 720f)];

    /// <summary>Seconds since the start, at the start of the frame. Stands still while the tick is off.</summary>
    public static double CurTime;

    /// <summary>Seconds that the last frame took.</summary>
    public static float DeltaTime;

    /// <summary>Frames per second, over the last second.</summary>
    public static float curFpsNum;
    public static bool isNeedUpdateWirelessNetwork = true;
    public static string? DebugString;

    public static ClientHost Instance { get; internal set; } = null!;

    protected static bool ReleasesAll { get; set; }

    protected bool IsTickOn { get; private set; } = true;

    /// <summary>Ends the scripts, drops everything that is loaded and this component, at the next frame.</summary>
    public static void SetReleaseAllFlag() => ReleasesAll = true;

    /// <summary>Asks the program to end after this frame.</summary>
    public static void ExitGame() => World.Current.Quit();

    /// <summary>Off: game time, timers and the scripts' tick stand still.</summary>
    public void EnableTick(bool on) => IsTickOn = on;

    public SdkProxyChannel GetProxySDK() => proxySDK;

    public bool IsNoResourceUpdate() => NoResourceUpdate || SepFile;

    public bool IsForceGuest() => ForceGuest;
}
