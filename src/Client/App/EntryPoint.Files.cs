using System.Collections;
using System.Text.Json;
using Client.Core.Files;
using Client.Lua;
using Client.Settings;
using Client.Update.Program;
using Engine;
using Engine.Assets;
using Engine.Web;
using static Client.Lua.LuaNativeApi;

namespace Client.App;

/// <remarks>The start-up files and what they settle: switches, paths, and the table that tells the scripts.</remarks>
public sealed partial class EntryPoint
{
    private static readonly JsonSerializerOptions LocalConfigOptions = new() { IncludeFields = true };

    private static PathCode? _pathCode;

    /// <summary>Seconds that the health notice stays.</summary>
    private float _healthNoticeTime = 5f;

    /// <summary>Where the packages lie; read at its first use.</summary>
    /// <exception cref="StartupFileException">The file that says so is missing or damaged.</exception>
    public static PathCode pathcode => _pathCode ??= CustomInfo.Load().PathCode;

    public static string GetResBaseRelativePath() => pathcode.resBaseDir;

    public static string GetBackupAssetsPath() => "assets://" + GetResBaseRelativePath();

    /// <summary>Reads a developer's switches; a missing or damaged file changes none.</summary>
    public void LoadLocalConfig(string path)
    {
        if (!File.Exists(path))
            return;
        ClientLocalConfig? config;
        try
        {
            config = JsonSerializer.Deserialize<ClientLocalConfig>(File.ReadAllText(path), LocalConfigOptions);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be read, its switches don't count: {error.Message}");
            return;
        }
        if (config is null)
            return;
        WriteLogFile = config.WriteLogFile;
        WriteResLogFile = config.WriteResLogFile;
        WriteLogLevel = (LogWriteLevel)config.WriteLogLevel;
        EnableLuaPrint = config.EnableLuaPrint;
        ShowFPS(config.ShowFps);
        LogLuaSrcInfo = config.LogLuaSrcInfo;
        LuaCheckingLevel = (LuaChecking)config.LuaCheckingLevel;
    }

    /// <summary>Works out where the game's files lie.</summary>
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

    /// <summary>Hands the scripts their settings as the module "EntryPointConfig".</summary>
    public void SetLuaConfigTable()
    {
        nint L = LuaStateHolder.state!.GetL();
        int top = lua_gettop(L);
        GetGlobal(L, "package");
        lua_getfield(L, -1, "loaded");
        NewTable(L);
        lua_pushinteger(L, (int)LuaCheckingLevel);
        lua_setfield(L, -2, "LuaCheckingLevel");
        lua_pushboolean(L, SepFile);
        lua_setfield(L, -2, "SepFile");
        PushString(L, AssetsPath);
        lua_setfield(L, -2, "AssetsPath");
        PushString(L, BackupAssetsPath);
        lua_setfield(L, -2, "BackupAssetsPath");
        PushString(L, LuaPath);
        lua_setfield(L, -2, "LuaPath");
        lua_setfield(L, -2, "EntryPointConfig");
        lua_settop(L, top);
    }

    /// <summary>Downloads the platform configuration; whoever waits for it watches <see cref="platform_config_path_by_web"/>.</summary>
    public void StartDownloadPlatformConfig(string url, string localPath)
        => StartRoutine(DownloadPlatformConfigRoutine(url, localPath));

    private IEnumerator DownloadPlatformConfigRoutine(string url, string localPath)
    {
        string address = url + GameUpdater.CacheBreaker();
        Log.Warning("DownLoadUrlFileToLocalFile download = " + address);
        using WebRequest request = WebRequest.Get(address);
        yield return request;
        if (request.HasFailed)
        {
            Log.Info(request.Error);
            yield break;
        }
        try
        {
            SafeFile.Write(localPath, request.Bytes);
            platform_config_path_by_web = localPath;
            Log.Warning(" DownLoadPlatformConfigToLocalFile filePath =" + localPath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info("download exception:" + error);
        }
    }

    /// <summary>For tests, which change the file.</summary>
    internal static void ForgetPathCode() => _pathCode = null;

    private void ReadStartupFiles()
    {
        CustomInfo info = CustomInfo.Load();
        CustomRes = info.CustomRes;
        _healthNoticeTime = info.HealthNoticeTime;
        hideUpdate = info.HideUpdate;
        BuildNum = info.BuildNum;
        hideVersion = info.HideVersion ?? hideVersion;
        LoadLocalConfig($"{AppPaths.PersistentData}/local_config.json");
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
