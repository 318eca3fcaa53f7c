namespace Client.Settings;

/// <summary>What the whole client shares: the switches and paths of the build, and a place for routines.</summary>
/// <remarks>The entry component, which starts everything, is the only one. Everybody else finds it here, below all that reads it.</remarks>
public abstract partial class ClientHost : ScriptComponent
{
    public static ClientHost Instance { get => Running.Host; internal set => Running.Host = value; }

    protected static bool ReleasesAll { get => Running.ReleasesAll; set => Running.ReleasesAll = value; }

    protected bool IsTickOn { get; private set; } = true;

    private static State Running => World.Current.System<State>();

    /// <summary>Ends the scripts, drops everything that is loaded and this component, at the next frame.</summary>
    public static void SetReleaseAllFlag() => ReleasesAll = true;

    /// <summary>Asks the program to end after this frame.</summary>
    public static void ExitGame() => World.Current.Quit();

    /// <summary>Off: game time, timers and the scripts' tick stand still.</summary>
    public void EnableTick(bool on) => IsTickOn = on;

    public SdkProxyChannel GetProxySDK() => proxySDK;

    public bool IsNoResourceUpdate() => NoResourceUpdate || SepFile;

    public bool IsForceGuest() => ForceGuest;

    private sealed class State : WorldSystem
    {
        public ClientHost Host = null!;
        public PathCode? PathCode;
        public bool ReleasesAll;
    }
}
