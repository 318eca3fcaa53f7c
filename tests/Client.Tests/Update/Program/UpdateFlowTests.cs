/*
 * Plays the whole update as a player meets it: platform configuration, version file, questions,
 * program or resource update, and the way into the game. The constructor installs program 5 with
 * resources 1.0.0 and writes the web folder; Start adds a version file, opens the server and
 * starts the routine. Click and Text run frames until their widget appears, and RunUntil waits for
 * other conditions. An update that is done means that the player gets into the game. The flow, the
 * packs and the installer are shared instances, so tests set what they need on them first.
 */
using System.Net;
using System.Net.Sockets;
using Client.Core.Threads;
using Client.Net.Session;
using Client.Sdk;
using Client.Settings;
using Client.Update.Downloads;
using Client.Update.Packs;
using Client.Update.Panels;
using Client.Update.Program;
using Client.Update.Resources;
using Engine;
using Engine.Assets;
using Engine.WKit.Controls;
using Engine.WKit.Widgets;
using GameServer;
using Packer.Patches;

namespace Client.Tests.Update.Program;

/// <summary>The update from the first question to the last panel, with the game's own panels and a web server on this machine.</summary>
public sealed class UpdateFlowTests : IDisposable
{
    /// <summary>
    /// The folder "default" matches the value in the platform.xml that the constructor writes, and
    /// id 25 the element in Config.
    /// </summary>
    private const string ConfigFile = "vd_patch/lv_x_patch/channel_config/default/all_platform_config_id_25.xml";
    private const string Maintenance = """<maintenance status="false" reason="" />""";

    /// <summary>Seconds, where nobody answers anyway.</summary>
    private const float ShortPatience = 2f;

    private readonly World _world = new();
    private readonly string _web = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// Chosen before there is a server, because the configuration has to name it while some tests
    /// open the server late or not at all.
    /// </summary>
    private readonly int _port = FreePort.Find();
    private readonly ClientHost _host;
    /// <summary>
    /// Null until a test opens it; until then the update finds nobody at the port.
    /// </summary>
    private WebFiles? _server;
    private Routine? _update;

    public UpdateFlowTests()
    {
        BuiltInResources.Mount(Repository.PathOf("content/builtin"));
        _host = ClientHost.Instance = new GameObject("host").AddComponent<TestHost>();
        (_host.AssetsPath, _host.ConfigServer) = (Path.Join(_web, "assets"), $"127.0.0.1:{_port}");
        _host.BackupAssetsPath = "assets://base";
        MainThreadTask.Init();
        string config = Path.Join(AppPaths.StreamingAssets, "config");
        Directory.CreateDirectory(config);
        // The program versions in the tests are measured against this 5: 6 is newer, 4 is older.
        File.WriteAllText(Path.Join(config, "local_version.xml"), """<program value="5"><description name="0.5" content="" /></program>""");
        File.WriteAllText(Path.Join(config, "platform.xml"), """<platform value="default" />""");
        File.WriteAllText(Path.Join(config, "custom_info.xml"), """
            <info custom_res='0' jiankang_time='0' hide_update='0' buildnum='1' pathcode='base|packages|3rd|arts|configs|data|scripts|maps|models|shaders|sound|review' />
            """);
        Directory.CreateDirectory(Path.Join(AppPaths.StreamingAssets, "base"));
        // The installed resources. A local version of 1.0.0 at the end means that nothing came,
        // 1.0.1 that the published update did.
        File.WriteAllText(Path.Join(AppPaths.StreamingAssets, "base", "res_base_version.xml"), "<resources value='1.0.0' />");
        WriteWeb(ConfigFile, Config());
        WriteWeb("patch/version.txt", "Version:    1.0.0/1.0.0\nProject:    isle");
        // Time passes with the frames and not with the real clock, so patience is counted in
        // frames that the tests run themselves.
        Clock.UseSource(new FrameTime());
        UpdateFlow.Instance.QuietTime = 5f; // of frames that take a tenth of that
    }

    public void Dispose()
    {
        _server?.Dispose();
        _world.Dispose();
        BuiltInResources.Mount("");
        File.Delete(Path.Join(AppPaths.StreamingAssets, "config", "local_version.xml"));
        File.Delete(Path.Join(AppPaths.StreamingAssets, "base", "res_base_version.xml"));
        Eventually.Delete(_web);
    }

    /// <summary>
    /// The second row demands at least 9, but its newest is 4. As 5 is newer than that, there is
    /// nothing to offer.
    /// </summary>
    [Theory]
    [InlineData(5, 1)] // the newest is installed
    [InlineData(4, 9)]
    public void NobodyIsAskedWithTheNewestProgram(int newest, int compatible)
    {
        Start(Version(newest, compatible));
        RunUntil(() => _update!.IsDone);
        Assert.Equal("1.0.0", UpdateFlow.Instance.GetMinResourceVersion().ToString());
        Assert.Empty(GameObject.FindAll<UIPanelUpdate>());
    }

    [Fact]
    public void NewerProgramIsOfferedAndMayWaitWithItsResources()
    {
        // Both the newest and the least resources lie above the installed 1.0.0, and the archive
        // named here isn't on the server. Who declines the optional program must get in without
        // them.
        WriteWeb("patch/version.txt", "Version:    2.0.1/2.0.0\nProject:    isle\n2.0.0-2.0.1    0123456789abcdef0123456789abcdef    9");
        Start(Version(6, compatible: 5).Replace("1.0.0", "2.0.0"));
        Assert.Contains("0.6", Text("Txt_UpdateMessageTitle"));
        Click("Btn_No");
        RunUntil(() => _update!.IsDone);
    }

    /// <summary>
    /// The server demands at least 6 and 5 is installed, so the update can't be declined and the
    /// "no" button leaves the game instead.
    /// </summary>
    [Theory]
    [InlineData("msg", "ask Jun")]
    [InlineData("carrier pigeon", "update failed")] // nobody gets past by a way that doesn't work
    public void ProgramThatNoServerKnowsHasToBeUpdated(string method, string message)
    {
        Start(Version(6, compatible: 6).Replace("\"msg\"", $"\"{method}\""));
        Assert.StartsWith(UpdateFlow.Instance.GetText("must update"), Text("Txt_UpdateMessage"));
        Assert.Equal(UpdateFlow.Instance.GetText("leave the game"), Find("Btn_No")!.Transform.Find("Label")!.GetComponent<WKLabel>()!.Text);
        Click("Btn_Yes");
        Assert.Equal(UpdateFlow.Instance.GetText(message), Text("Txt_Message"));
        // With no "yes" the last message offers no way on, and after leaving, the routine still
        // isn't done.
        Assert.Null(Find("Btn_Yes"));
        Click("Btn_Leave");
        Assert.False(_update!.IsDone);
    }

    /// <summary>
    /// With an empty digest the failure is in the download. With the right one the download
    /// succeeds and the Launcher throws, so its own message has to reach the log.
    /// </summary>
    [Theory]
    [InlineData(false, "Download failed")]
    [InlineData(true, "a virus scanner")]
    public void LogFileSaysWhyAnUpdateHasFailed(bool isRight, string reason)
    {
        InstallerDownloader.Instance.Launcher = static _ => throw new InvalidOperationException("a virus scanner has taken it");
        WriteWeb("installer", "new");
        string md5 = isRight ? Downloader.ComputeMd5(Path.Join(_web, "installer"), out _) : "";
        List<string> log = [];
        void Note(string message, string stackTrace, LogKind kind) => log.Add(message);
        Log.Received += Note;
        Start(Version(6).Replace("method=\"msg\" url=\"ask Jun\"", $"method=\"install\" url=\"http://127.0.0.1:{_port}/installer\" md5=\"{md5}\"", StringComparison.Ordinal));
        Click("Btn_Yes");
        Assert.Equal(UpdateFlow.Instance.GetText("update failed"), Text("Txt_Message"));
        // Ends the listening before the list is searched, so that no message is added to it
        // meanwhile.
        Log.Received -= Note;
        Assert.Contains(log, message => message.Contains(reason, StringComparison.Ordinal));
    }

    [Fact]
    public void ResourcesComeAlsoWhenAnOptionalProgramCannotBeHad()
    {
        PublishResources();
        // Optional, as Version asks for at least 1 by default. The unknown way fails, but the
        // "yes" after the message goes on to the resources, which end at 1.0.1.
        Start(Version(6).Replace("\"msg\"", "\"carrier pigeon\""));
        Click("Btn_Yes");
        Assert.Equal(UpdateFlow.Instance.GetText("update failed"), Text("Txt_Message"));
        Click("Btn_Yes");
        RunUntil(() => _update!.IsDone);
        Assert.Equal("1.0.1", GameDataInstaller.Instance.LoadLocalVersion().ToString());
    }

    [Theory, InlineData("Btn_Yes"), InlineData("Btn_Later")]
    public void SlowServerOfArchivesKeepsNobodyOut(string button)
    {
        PublishResources();
        using FaultyWebServer slow = new() { Content = File.ReadAllBytes(Path.Join(_web, "patch/patches/LV-1.0.0-1.0.1.HLVZP")), StallAfter = 10 };
        // Replaces the configuration of the constructor, so that archives come from a server that
        // falls silent after 10 bytes.
        WriteWeb(ConfigFile, Config($"packdownloadurl='{slow.Url}'"));
        // After the usual 5 seconds of silence a question with Btn_Yes ends the wait. The longer
        // time keeps that question away, so that Btn_Later is what ends it.
        if (button == "Btn_Later")
            UpdateFlow.Instance.QuietTime = 100f; // the button is there from the start
        Start(Version(5));
        Click(button);
        RunUntil(() => _update!.IsDone);
        Assert.Equal("1.0.0", GameDataInstaller.Instance.LoadLocalVersion().ToString());
    }

    /// <summary>
    /// Holds the reservation of the cache folder until the test ends, as a second running game
    /// would, so the update can't get it and the player has to be let in by Btn_Later.
    /// </summary>
    [Fact]
    public void UpdateOfAnotherGameKeepsNobodyOut()
    {
        using IDisposable other = SafeFile.Reserve(Path.Join(_host.AssetsPath, "cache"), static () => { });
        Start(Version(5));
        Click("Btn_Later");
        RunUntil(() => _update!.IsDone);
    }

    [Fact]
    public void SlowInstallerKeepsNobodyOut()
    {
        using FaultyWebServer slow = new() { Content = new byte[1000], StallAfter = 10 };
        // Keeps an installer from being started. The download stalls after 10 of its 1000 bytes,
        // so only Btn_Later can end the wait.
        InstallerDownloader.Instance.Launcher = static _ => { };
        Start(Version(6).Replace("method=\"msg\" url=\"ask Jun\"", $"method=\"install\" url=\"{slow.Url}\"", StringComparison.Ordinal));
        Click("Btn_Yes");
        Click("Btn_Later");
        RunUntil(() => _update!.IsDone);
    }

    [Fact]
    public void PacksCanBeFetchedOnceTheServerIsBack()
    {
        string list = Path.Join(AppPaths.StreamingAssets, "res_base", "expansion_pack_info.xml");
        SafeFile.Write(list, "<packs><pack id='evening' name='' url='/evening' md5='0123456789abcdef0123456789abcdef' /></packs>"u8);
        _host.UseExpansionPack = true;
        UpdateFlow.Instance.QuietTime = ShortPatience;
        // No server is open yet, so the configuration fails and Update ends without RunUpdate once
        // the player has gone on.
        _update = _host.StartRoutine(Update());
        Click("Btn_Yes");
        RunUntil(() => _update.IsDone);
        Assert.True(ExpansionPackManager.Instance.FindPackInfo("evening", out _)); // it may be installed
        _server = new(_port, _web);
        // The list has only the relative "/evening". An address that begins with http shows that
        // the configuration was fetched after all, after the update had ended.
        RunUntil(() => ExpansionPackManager.Instance.FindPackInfo("evening", out ExpansionPackInfo pack) && pack.url.StartsWith("http", StringComparison.Ordinal));
        File.Delete(list);
    }

    [Fact]
    public void TheGameStartsAtOnceWhenItsServerHasEndedBeforeItHadAnAddress()
    {
        GameUpdater.AwaitsServer = true; // in place of the one that the build names
        _update = _host.StartRoutine(Update());
        // The routine waits although nothing else happens. No web server is opened in this test
        // either, so it is the change of AwaitsServer that lets it end, and without a question.
        Assert.False(_update.IsDone);
        GameUpdater.AwaitsServer = false;
        RunUntil(() => _update.IsDone);
        Assert.Null(Find("Btn_Yes"));
    }

    [Fact]
    public void PageOfTheNewProgramIsNamedWhereNoBrowserOpens()
    {
        const string Page = "https://isle.example/new";
        Start(Version(6, compatible: 5).Replace("method=\"msg\" url=\"ask Jun\"", $"method=\"open_url\" url=\"{Page}\"", StringComparison.Ordinal));
        Click("Btn_Yes");
        // The message ends with the address so that the player can open it elsewhere. The second
        // "yes" goes on into the game, as 5 is still compatible.
        Assert.EndsWith(Page, Text("Txt_Message"));
        Click("Btn_Yes");
        RunUntil(() => _update!.IsDone);
    }

    [Fact]
    public void RestingServersKeepEverybodyOutUntilTheyAreBack()
    {
        // Replaces the default maintenance element. Btn_Again asks the server anew: the first time
        // the file is unchanged and the notice returns, the second time it has been rewritten and
        // the update ends.
        Start(Version(5, more: """<maintenance status="true" reason="the pier is being mended" />"""));
        Assert.Equal("the pier is being mended", Text("Txt_Announcement"));
        Click("Btn_Again");
        Assert.Equal("the pier is being mended", Text("Txt_Announcement"));
        WriteWeb("patch/version.xml", Version(5));
        Click("Btn_Again");
        RunUntil(() => _update!.IsDone);
    }

    /// <summary>
    /// The rows are XML that breaks off, XML of another kind, a version that is no number, an empty
    /// file and no file. Each leads to a question whose "yes" lets the player in.
    /// </summary>
    [Theory]
    [InlineData("<version")]
    [InlineData("<html><body>404</body></html>")]
    [InlineData("""<version value="many" compatible_version="1" minimum_resource_version="1.0.0" />""")]
    [InlineData("")] // an answer without content is none
    [InlineData(null)]
    public void UnreadableAnswerIsToldAndThePlayerCanGoOn(string? file)
    {
        Start(file);
        Click("Btn_Yes");
        RunUntil(() => _update!.IsDone);
        Assert.Empty(GameObject.FindAll<UIPanelUpdateMessageBox>());
    }

    [Fact]
    public void InstalledPacksStayKnownWithoutUpdates()
    {
        string list = Path.Join(AppPaths.StreamingAssets, "res_base", "expansion_pack_info.xml");
        SafeFile.Write(list, "<packs><pack id='evening' name='' url='/evening' md5='0123456789abcdef0123456789abcdef' /></packs>"u8);
        _host.UseExpansionPack = true;
        Start(null);
        Click("Btn_Yes");
        RunUntil(() => _update!.IsDone);
        Assert.True(ExpansionPackManager.Instance.FindPackInfo("evening", out ExpansionPackInfo pack));
        // The address of the resources in the configuration is the root of the packs, and it is
        // known even though the version file is missing.
        Assert.Equal($"http://127.0.0.1:{_port}/patch/evening", pack.url);
        File.Delete(list);
    }

    [Fact]
    public void PackDamagedSinceItsDownloadIsNotInstalled()
    {
        PublishResources();
        _server = new(_port, _web);
        const string archive = "patch/patches/LV-1.0.0-1.0.1.HLVZP";
        ExpansionPackManager packs = ExpansionPackManager.Instance;
        // Uses the published archive with its true digest, so that the download itself succeeds.
        packs.AddExpansionPackInfo("worn", "Worn", $"http://127.0.0.1:{_port}/{archive}", Downloader.ComputeMd5(Path.Join(_web, archive), out _));
        packs.StartDownload("worn");
        RunUntil(() => packs.GetPackStateType("worn") == PackStateType.Downloaded);
        // The archive can still be unpacked, so it takes a second look at the digest to refuse it.
        File.AppendAllText(packs.MakePackFilePath("worn"), "damage that leaves the archive readable");
        packs.StartInstallPackInGame("worn");
        Click("Btn_OK");
        // An empty id means that no pack is being installed any more. The refused one then counts
        // as not downloaded, so it can be fetched again.
        RunUntil(() => packs.GetInstallingPackid() == "");
        Assert.Equal(PackStateType.NotDownloaded, packs.GetPackStateType("worn"));
        // Takes the records away with the downloads, or the shared manager's folder would keep
        // them for later tests.
        Directory.Delete(Path.GetDirectoryName(packs.GetDownloadedDir())!, recursive: true);
    }

    /// <summary>
    /// Each button belongs to another first question: Btn_No to a newer program, Btn_Again to
    /// maintenance, and Btn_Yes to a version file that isn't there.
    /// </summary>
    [Theory, InlineData("Btn_No"), InlineData("Btn_Again"), InlineData("Btn_Yes")]
    public void FirstQuestionWaitsForTheEndOfTheHealthNotice(string button)
    {
        _host.StartRoutine(HealthNotice.Show(2f));
        string? version = button switch { "Btn_No" => Version(6), "Btn_Again" => Version(5, more: "<maintenance status='true' reason='' />"), _ => null };
        Start(version);
        bool wasSeen = false;
        // Looks before each frame that notice and question aren't shown together. The flag proves
        // that the notice was seen at all, as the test would otherwise pass without one.
        RunUntil(() =>
        {
            wasSeen |= HealthNotice.IsShown;
            Assert.False(HealthNotice.IsShown && Find(button) is not null);
            return Find(button) is not null;
        });
        Assert.True(wasSeen);
    }

    [Fact]
    public void ServerThatWakesUpTakesTheQuestionBack()
    {
        WriteWeb("patch/version.xml", Version(5));
        UpdateFlow.Instance.QuietTime = ShortPatience;
        // The version file is ready but nobody serves it, so the question appears. Once the server
        // opens, the update must go on without a click and remove the box.
        _update = _host.StartRoutine(Update());
        RunUntil(() => Find("Btn_Yes") is not null);
        _server = new(_port, _web);
        RunUntil(() => _update.IsDone);
        Assert.Empty(GameObject.FindAll<UIPanelUpdateMessageBox>());
    }

    [Fact]
    public void PreviewHasAProgramAndResourcesOfItsOwn()
    {
        WriteWeb("next/version.txt", "Version:    2.0.0/2.0.0");
        WriteWeb("next/version.xml", "<next />");
        // Makes the preview from an ordinary version 6 by renaming its tags, and gives it a
        // resource address of its own.
        string preview = Version(6).Replace("<version", "<preview").Replace("</version", "</preview")
            .Replace(Maintenance, $"""{Maintenance}<resource_update address="http://127.0.0.1:{_port}/next" />""");
        // The inner element is already renamed, so only the outer one gets the attribute. Its 5
        // equals the installed program and turns the preview on, and the 0.6 offered can come only
        // from the preview, as the outer version is 5.
        Start(Version(5, more: Maintenance + preview).Replace("<version", """<version preview_version="5" """));
        Assert.Contains("0.6", Text("Txt_UpdateMessageTitle"));
        Assert.Equal("Version:    2.0.0/2.0.0", DirClient.Instance.GetVersionTxt());
        Assert.Equal("true", File.ReadAllText(Path.Join(_host.AssetsPath, "UserData", "previewswitch")));
        Assert.False(GameUpdater.CanTurnOffPreviewSwitch());
    }

    [Fact]
    public void NewResourcesComeOnceBeforeTheGameStarts()
    {
        PublishResources();
        Start(Version(5));
        RunUntil(() => _update!.IsDone);
        Assert.Equal("1.0.1", GameDataInstaller.Instance.LoadLocalVersion().ToString());
        Assert.True(File.Exists(Path.Join(_host.AssetsPath, "packages/scripts.png")));

        // The second update would fail if it asked for an archive again, so it has to notice that
        // 1.0.1 is installed.
        Directory.Delete(Path.Join(_web, "patch/patches"), recursive: true); // who is up to date doesn't need them
        _update = _host.StartRoutine(Update());
        RunUntil(() => _update.IsDone);
    }

    [Fact]
    public void ReviewersSeeWhatIsInstalled()
    {
        PublishResources();
        // Both a newer program and newer resources are on offer, yet the update must end without a
        // click and leave 1.0.0.
        _host.isIosReview = true;
        Start(Version(6));
        RunUntil(() => _update!.IsDone);
        Assert.Equal("1.0.0", GameDataInstaller.Instance.LoadLocalVersion().ToString());
    }

    [Fact]
    public void BrokenDownloadCanBeTriedAgainOrLeft()
    {
        PublishResources();
        string archive = Path.Join(_web, "patch/patches/LV-1.0.0-1.0.1.HLVZP");
        byte[] bytes = File.ReadAllBytes(archive);
        // Zeros of the same length: the size is right and the content isn't.
        File.WriteAllBytes(archive, new byte[bytes.Length]);
        Start(Version(5));
        Assert.StartsWith("The download broke off", Text("Txt_Message"));
        // Tries again and meets the same archive. Btn_No then gives the resources up, and the last
        // "yes" starts the game with 1.0.0.
        Click("Btn_Yes");
        Assert.StartsWith("The download broke off", Text("Txt_Message"));
        Click("Btn_No");
        Assert.Equal(UpdateFlow.Instance.GetText("update failed"), Text("Txt_Message"));
        Click("Btn_Yes");
        RunUntil(() => _update!.IsDone);
        Assert.Equal("1.0.0", GameDataInstaller.Instance.LoadLocalVersion().ToString());
    }

    /// <summary>
    /// The first button starts the store's update without saving, the second with it.
    /// </summary>
    [Theory]
    [InlineData("Btn_Type01", false)]
    [InlineData("Btn_Type02", true)]
    public void StoreBringsTheProgramInTheWayThatThePlayerChooses(string button, bool saves)
    {
        FakeStore store = new();
        ProgramUpdateDRS.Instance.Store = store;
        Start(Version(6).Replace("\"msg\"", "\"drs\""));
        Click("Btn_Yes");
        Click(button);
        Assert.Equal(saves, store.Saves);
        // 1536 bytes are 1.5 times 1024, and 1048576 are 1024 times 1024, hence "1.5 KB/1.0 MB".
        Messages.Post(nameof(ProgramUpdateDRS), "OnDownloadAppProgressChanged", "<a><receiveDataLen>1536</receiveDataLen><totalDataLen>1048576</totalDataLen></a>");
        // Text returns at once if its label is there, so frames have to run first for the message
        // to arrive.
        RunFor(0.1f);
        Assert.Equal("1.5 KB/1.0 MB", Text("Txt_Process"));
        Messages.Post(nameof(ProgramUpdateDRS), "OnDownloadDRSStateChanged", "<a><state>5</state><errorCode>1</errorCode><errorMsg>the tide</errorMsg></a>");
        Assert.Contains("the tide", Text("Txt_Message"));
    }

    /// <summary>
    /// What is passed as "more" takes the place of the maintenance element, so a caller who adds
    /// something else has to include Maintenance itself.
    /// </summary>
    private static string Version(int newest, int compatible = 1, string more = Maintenance) => $"""
        <version value="{newest}" compatible_version="{compatible}" minimum_resource_version="1.0.0">
          <description name="0.{newest}" content="what is new" /><update method="msg" url="ask Jun" />{more}
        </version>
        """;

    /// <summary>
    /// Here "more" is a set of attributes for the resource_update element, not further elements.
    /// </summary>
    private string Config(string more = "")
        => $"""<all><id_25><resource_update address="http://127.0.0.1:{_port}/patch" project="isle" packext="HLVZP" importantlist="" {more} /></id_25></all>""";

    /// <summary>
    /// Sees only objects that carry a widget, and returns the first one with exactly this name, or
    /// null.
    /// </summary>
    private static GameObject? Find(string name)
        => GameObject.FindAll<WKWidget>().Select(widget => widget.GameObject).FirstOrDefault(found => found.Name == name);

    /// <summary>
    /// Takes the two steps in their order: the configuration names the address that the update
    /// asks, so without it the update isn't run.
    /// </summary>
    private static System.Collections.IEnumerator Update()
    {
        StepResult<UpdateOutcome> config = new();
        yield return GameUpdater.DownloadPlatformConfig(config);
        if (config.value != UpdateOutcome.Failed)
            yield return UpdateFlow.Instance.RunUpdate();
    }

    /// <param name="version">What the server has as version.xml; none: it is missing.</param>
    private void Start(string? version)
    {
        // Without content on the server the flow ends up in a question after its quiet time, so
        // the tests shorten that wait.
        if (string.IsNullOrEmpty(version))
            UpdateFlow.Instance.QuietTime = ShortPatience;
        if (version is not null)
            WriteWeb("patch/version.xml", version);
        // Opened after the version file is written, so that the first request already finds it.
        _server = new(_port, _web);
        _update = _host.StartRoutine(Update());
    }

    private void Click(string button)
    {
        RunUntil(() => Find(button) is not null);
        Find(button)!.GetComponent<WKButton>()!.OnClick();
        // Lets the click take effect, so that the next call doesn't find the old panel.
        RunFor(0.1f);
    }

    private string Text(string label)
    {
        RunUntil(() => Find(label) is not null);
        return Find(label)!.GetComponent<WKLabel>()!.Text;
    }

    /// <summary>Has the packer make an update, and publishes it.</summary>
    private void PublishResources()
    {
        // The packer finds its project through this path. It is turned to the web folder for the
        // packing and put back at the end.
        string oldData = AppPaths.Data;
        AppPaths.Data = Path.Join(_web, "project/client/data");
        PackFile packer = new GameObject("packer").AddComponent<PackFile>();
        (packer.version_from, packer.version_to, packer.projectName) = ("1.0.0", "1.0.1", "isle");
        // GetWorkFolder gives a full path, while WriteWeb expects one relative to the web folder.
        WriteWeb(Path.GetRelativePath(_web, Path.Join(packer.GetWorkFolder(), "element/lua/news.lua")), "return 'new'");
        packer.StartPack();
        RunFor(0.1f);
        // The constructor has already written a version.txt, and File.Move refuses to replace an
        // existing file.
        File.Delete(Path.Join(_web, "patch/version.txt"));
        File.Move(Path.Join(packer.GetOutputFolder(), "version.txt"), Path.Join(_web, "patch/version.txt"));
        Directory.Move(Path.Join(packer.GetOutputFolder(), "patches"), Path.Join(_web, "patch/patches"));
        AppPaths.Data = oldData;
    }

    private void WriteWeb(string path, string text)
    {
        string file = Path.Join(_web, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private void RunFor(float seconds)
    {
        // Clock.Time advances with the frames, so 0.1 seconds take about five of them. The short
        // sleep gives the server and other threads real time.
        for (float end = Clock.Time + seconds; Clock.Time < end; Thread.Sleep(2))
            _world.RunFrame(0.02f);
    }

    /// <remarks>The frames are short, so that a busy machine's server isn't taken for a silent one.</remarks>
    private void RunUntil(Func<bool> isSo) => Eventually.True(() =>
    {
        // Asked before a frame is run, so a condition that already holds costs no frame.
        if (isSo())
            return true;
        // At this length the 5 seconds of QuietTime take about 1000 frames.
        _world.RunFrame(0.005f);
        return false;
    });

    /// <summary>
    /// Answers the check at once with a message of the kind that the real store's side posts, and
    /// notes how the update was started.
    /// </summary>
    private sealed class FakeStore : IStoreUpdate
    {
        /// <summary>
        /// Null until an update is started, so that a false from the first button differs from no
        /// start at all.
        /// </summary>
        public bool? Saves { get; private set; }

        public void PBCheckNeedUpdate() => Messages.Post(
            nameof(ProgramUpdateDRS),
            "OnCheckNeedUpdateInfo",
            "<a><newApkSize>9</newApkSize><newFeature/><patchSize>1</patchSize><status>0</status><updateDownloadUrl/><updateMethod>2</updateMethod></a>");

        public void PBStartSaveUpdate(bool saves) => Saves = saves;
    }
}
