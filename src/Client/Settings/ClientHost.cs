using Client.Core.Files;
using Engine.Assets;

namespace Client.Settings;

/// <summary>What the whole client shares: the switches and paths of the build, and a place for routines.</summary>
/// <remarks>The entry component, which starts everything, is the only one. Everybody else finds it here, below all that reads it.</remarks>
public abstract partial class ClientHost : ScriptComponent
{
    public static ClientHost Instance { get => Running.Host; internal set => Running.Host = value; }

    /// <summary>Where the packages lie; read at its first use.</summary>
    /// <exception cref="StartupFileException">The file that says so is missing or damaged.</exception>
    public static PathCode pathcode => Running.PathCode ??= CustomInfo.Load().PathCode;

    protected static bool ReleasesAll { get => Running.ReleasesAll; set => Running.ReleasesAll = value; }

    protected bool IsTickOn { get; private set; } = true;

    private static State Running => World.Current.System<State>();

    /// <summary>Ends the scripts, drops everything that is loaded and this component, at the next frame.</summary>
    public static void SetReleaseAllFlag() => ReleasesAll = true;

    /// <summary>Asks the program to end after this frame.</summary>
    public static void ExitGame() => World.Current.Quit();

    public static string GetResBaseRelativePath() => pathcode.resBaseDir;

    public static string GetBackupAssetsPath() => "assets://" + GetResBaseRelativePath();

    /// <summary>Off: game time, timers and the scripts' tick stand still.</summary>
    public void EnableTick(bool on) => IsTickOn = on;

    public SdkProxyChannel GetProxySDK() => proxySDK;

    public bool IsNoResourceUpdate() => NoResourceUpdate || SepFile;

    public bool IsForceGuest() => ForceGuest;

    /// <summary>Works out all paths; those of the scene may be relative or empty.</summary>
    public void InitPaths()
    {
        AssetsPath = Resolve(AssetsPath, ifEmpty: AppPaths.PersistentData, relativeTo: AppPaths.Data);
        Log.Info($"AssetsPath: {AssetsPath}");
        StreamingAssetHelper.SetDebugBaseDir(AssetsPath);
        NativeFileReader.SetPckPath(Path.Combine(AssetsPath, "pck"));
        NativeFileReader.SetPreviewPath(Path.Combine(AssetsPath, "preview"));
        BackupAssetsPath = GetBackupAssetsPath();
        Log.Info($"BackupAssetsPath: {BackupAssetsPath}");
        LuaPath = Resolve(LuaPath, ifEmpty: AssetsPath, relativeTo: AssetsPath);
        Log.Info($"LuaPath:{LuaPath}");
    }

    /// <remarks>Only paths that begin with a dot are relative: the scene may also name a drive or a scheme.</remarks>
    private static string Resolve(string? path, string ifEmpty, string relativeTo)
    {
        if (string.IsNullOrEmpty(path))
            return ifEmpty;
        return path.StartsWith("./", StringComparison.Ordinal) || path.StartsWith("../", StringComparison.Ordinal)
            ? $"{relativeTo}/{path}"
            : path;
    }

    private sealed class State : WorldSystem
    {
        public ClientHost Host = null!;
        public PathCode? PathCode;
        public bool ReleasesAll;
    }
}
