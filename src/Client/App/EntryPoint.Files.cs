/*
 * Gathers settings early in the start-up and later passes some of them to Lua. ReadStartupFiles,
 * called by OnCreate, takes the build's values from CustomInfo and then lets local_config.json set
 * the developer's switches. SetLuaConfigTable runs later, once the Lua state has started and
 * before the preload script is required, so that preload can already read the table.
 */
using System.Text.Json;
using Client.Diagnostics;
using Client.Lua;
using Client.Settings;
using Engine.Assets;
using static Client.Lua.LuaNativeApi;

namespace Client.App;

/// <remarks>The start-up files and what they settle: switches, paths, and the table that tells the scripts.</remarks>
public sealed partial class EntryPoint
{
    private static readonly JsonSerializerOptions LocalConfigOptions = new() { IncludeFields = true, AllowTrailingCommas = true };

    /// <summary>Seconds that the health notice stays.</summary>
    private float _healthNoticeTime = 5f;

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
        // A file that holds just the word null parses without an error and gives no object.
        if (config is null)
            return;
        // Each switch is assigned, so a key that the file leaves out takes the default of
        // ClientLocalConfig, not the value that was set before.
        WriteLogFile = config.WriteLogFile;
        WriteResLogFile = config.WriteResLogFile;
        WriteLogLevel = (LogWriteLevel)config.WriteLogLevel;
        EnableLuaPrint = config.EnableLuaPrint;
        DebugOverlay.Instance.ShowFPS(config.ShowFps);
        LogLuaSrcInfo = config.LogLuaSrcInfo;
        LuaCheckingLevel = (LuaChecking)config.LuaCheckingLevel;
    }

    /// <summary>Hands the scripts their settings as the module "EntryPointConfig".</summary>
    public void SetLuaConfigTable()
    {
        nint L = LuaStateHolder.state!.GetL();
        int top = lua_gettop(L);
        GetGlobal(L, "package");
        lua_getfield(L, -1, "loaded");
        NewTable(L);
        ScriptValue.SetField(L, "LuaCheckingLevel", (int)LuaCheckingLevel);
        ScriptValue.SetField(L, "SepFile", SepFile);
        ScriptValue.SetField(L, "AssetsPath", AssetsPath);
        ScriptValue.SetField(L, "BackupAssetsPath", BackupAssetsPath);
        ScriptValue.SetField(L, "LuaPath", LuaPath);
        // The new table is on top and package.loaded right below it, hence -2. A require of this
        // name then returns the table without looking for a script file.
        lua_setfield(L, -2, "EntryPointConfig");
        lua_settop(L, top);
    }

    private void ReadStartupFiles()
    {
        CustomInfo info = CustomInfo.Load();
        CustomRes = info.CustomRes;
        _healthNoticeTime = info.HealthNoticeTime;
        hideUpdate = info.HideUpdate;
        BuildNum = info.BuildNum;
        // A build that doesn't say keeps the value from before.
        hideVersion = info.HideVersion ?? hideVersion;
        LoadLocalConfig($"{AppPaths.PersistentData}/local_config.json");
    }
}
