/*
 * Asks GameUtil from Lua which program version is installed and how the platform is configured.
 * The constructor writes small XML files into the streaming assets' config folder, and the
 * expected answers are the values in them. The files are written before a script asks for them.
 */
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Update.Program;
using Engine.Assets;

namespace Client.Tests.Script;

public sealed class VersionFunctionsTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();
    private readonly string _config = Path.Combine(AppPaths.StreamingAssets, "config");

    public VersionFunctionsTests()
    {
        SleepingEntry.Add().IsOffline = true;
        GameUtil.Register(_host.L);
        Directory.CreateDirectory(_config);
        File.WriteAllText(Path.Combine(_config, "platform.xml"), "<platform value='default' />");
        File.WriteAllText(Path.Combine(_config, "local_version.xml"), "<program value='1024'><description name='1.0' content='news' /></program>");
        // The element android matches the platform name the scripts get back. GetWebUrl joins the
        // address and port of dir_server with a colon.
        File.WriteAllText(
            Path.Combine(_config, "all_platform_config.xml"),
            "<all><android><dir_server address='isle.example' port='29' /><note>hello</note></android></all>");
        File.WriteAllText(
            Path.Combine(_config, "custom_info.xml"),
            "<info custom_res='0' jiankang_time='0' hide_update='0' buildnum='1' pathcode='base|packages|a|b|c|d|e|f|g|h|i|review' />");
    }

    public void Dispose()
    {
        // Only the version file is removed. The other three stay in the folder and are overwritten
        // by the next constructor.
        File.Delete(Path.Combine(_config, "local_version.xml"));
        _host.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// GetProgramCurrentVersionInfo returns three values, which the table collects for concat. A
    /// tag that doesn't exist gives an empty text and not nil.
    /// </summary>
    [Theory]
    [InlineData("return table.concat({ GameUtil.GetProgramCurrentVersionInfo() }, '|')", "1024|1.0|news")]
    [InlineData("return GameUtil.GetWebUrl()", "isle.example:29")]
    [InlineData("return GameUtil.GetPlatformConfigTagText('note')", "hello")]
    [InlineData("return GameUtil.GetPlatformConfigTagText('no such name') == ''", "true")]
    [InlineData("return GameUtil.GetPlatformConfigTagAttribute('dir_server', 'port')", "29")]
    [InlineData("return GameUtil.GetPlatFormVersion()", "android")]
    [InlineData("return #GameUtil.GetLocalResourceVersion()", "3")]
    [InlineData("return GameUtil.CanTurnOffPreviewSwitch()", "true")]
    [InlineData("return GameUtil.GetDiskFreeSpace('/') > 0", "true")]
    public void ScriptsLearnWhatIsInstalledAndSet(string script, string answer) => Assert.Equal(answer, _host.Run(script));
}
