using Client.App;
using Client.Lua;
using Client.Settings;
using Engine;
using Engine.Assets;

namespace Client.Tests.App;

public sealed class EntryPointTests : IDisposable
{
    private const string PathCodes = "base|packages|a|b|c|d|e|f|g|h|i|review|more";

    private readonly World _world = new();
    private readonly List<string> _errors = [];

    public EntryPointTests()
    {
        AppPaths.Data = Path.Combine(AppPaths.PersistentData, "app");
        Log.ReceivedAnyThread += Note;
        WriteBuildFile($"""<info custom_res="1" jiankang_time="0.1" hide_update="0" buildnum="77" pathcode="{PathCodes}" />""");
    }

    private static string BuildFile => Path.Combine(AppPaths.StreamingAssets, "config", "custom_info.xml");

    private static string LocalConfig => Path.Combine(AppPaths.PersistentData, "local_config.json");

    public void Dispose()
    {
        Log.ReceivedAnyThread -= Note;
        _world.Dispose();
        Log.Enabled = true; // the log file sets it
        File.Delete(LocalConfig);
    }

    [Theory]
    [InlineData(null, null, "SAVED", "SAVED")]
    [InlineData("../res", "./lua", "DATA/../res", "DATA/../res/./lua")]
    [InlineData("SAVED/game", "scripts", "SAVED/game", "scripts")]
    public void PathsAreRelativeOnlyWhenTheyBeginWithADot(string? assets, string? lua, string expectedAssets, string expectedLua)
    {
        EntryPoint entry = Start(entry => (entry.AssetsPath, entry.LuaPath, entry.BackupAssetsPath)
            = (assets is null ? null : Expand(assets), lua, "elsewhere"));
        Assert.Equal(Expand(expectedAssets), entry.AssetsPath);
        Assert.Equal(Expand(expectedLua), entry.LuaPath);
        Assert.Equal("assets://base", entry.BackupAssetsPath);

        static string Expand(string path) => path.Replace("SAVED", AppPaths.PersistentData).Replace("DATA", AppPaths.Data);
    }

    [Theory]
    [InlineData("<info")]
    [InlineData("""<info custom_res="1" />""")]
    [InlineData("""<info custom_res="1" jiankang_time="1" hide_update="0" buildnum="1" pathcode="base|packages" />""")]
    public void DamagedBuildFileStopsTheStartAndIsNamed(string content)
    {
        WriteBuildFile(content);
        Start();
        Assert.Contains(_errors, error => error.Contains("custom_info.xml"));
        Assert.NotNull(GameObject.Find(nameof(Client.UI.MessagePanel)));
    }

    [Fact]
    public void LocalConfigurationSetsAllSwitchesOrNone()
    {
        File.WriteAllText(LocalConfig, """{ "ShowFps": true }""");
        EntryPoint entry = Start(entry => entry.WriteLogFile = true);
        Assert.False(entry.EnableLuaPrint);
        Assert.False(entry.WriteLogFile);
        Assert.Equal(LuaChecking.Off, entry.LuaCheckingLevel);

        entry.EnableLuaPrint = true;
        File.WriteAllText(LocalConfig, """{ "ShowFps": """);
        entry.LoadLocalConfig(LocalConfig);
        Assert.True(entry.EnableLuaPrint);
    }

    [Fact]
    public void DeviceReportTakesTheQualityThatWasSavedLast()
    {
        EntryPoint entry = Start();
        string file = Path.Combine(entry.AssetsPath!, "local.sv");
        File.WriteAllText(file, "settings.quality.level: 2\nsettings.quality.level\nsettings.quality.level: 3\nsound: 1");
        string form = System.Text.Encoding.UTF8.GetString(entry.BuildDeviceReportForm(42).ToBytes());
        File.Delete(file);
        Assert.StartsWith("log_id=42&device_id=", form);
        Assert.EndsWith("&version=v+0.0.1&game_quality=3", form);
    }

    private static EntryPoint Start(Action<EntryPoint>? set = null)
    {
        GameObject owner = new("EntryPoint");
        owner.SetActive(false);
        EntryPoint entry = owner.AddComponent<EntryPoint>();
        (entry.IsOffline, entry.NoResourceUpdate, entry.isNetWork) = (true, true, true);
        set?.Invoke(entry);
        owner.SetActive(true);
        return entry;
    }

    private static void WriteBuildFile(string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(BuildFile)!);
        File.WriteAllText(BuildFile, content);
    }

    private void Note(string message, string stackTrace, LogKind kind)
    {
        if (kind is LogKind.Error or LogKind.Exception)
            _errors.Add(message);
    }
}
