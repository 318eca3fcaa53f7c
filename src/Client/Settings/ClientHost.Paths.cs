using Client.Core.Files;
using Engine.Assets;

namespace Client.Settings;

/// <remarks>Where the game's files lie.</remarks>
public abstract partial class ClientHost
{
    /// <summary>Where the packages lie; read at its first use.</summary>
    /// <exception cref="StartupFileException">The file that says so is missing or damaged.</exception>
    public static PathCode pathcode => Running.PathCode ??= CustomInfo.Load().PathCode;

    public static string GetResBaseRelativePath() => pathcode.resBaseDir;

    public static string GetBackupAssetsPath() => "assets://" + GetResBaseRelativePath();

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
}
