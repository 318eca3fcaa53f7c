/*
 * Drives ExpansionPackManager from Lua scripts and from C#: which packs are listed, how they are
 * downloaded and installed, and what the record file remembers. The constructor sets up the host
 * and writes a list of packs for a FaultyWebServer; Open then makes a manager on the test's folder
 * and hands it to Lua as the global "packs". Callbacks leave their result in the Lua global
 * "answer", and Answer runs frames until it is set. Opening another manager on the same folder
 * plays a restart or a second running game.
 */
using System.Security.Cryptography;
using Client.Core.Threads;
using Client.Lua;
using Client.Settings;
using Client.Tests.Lua;
using Client.Update.Packs;
using Engine.Assets;

namespace Client.Tests.Update.Packs;

/// <summary>As scripts use it.</summary>
public sealed class ExpansionPackManagerTests : IDisposable
{
    /// <summary>
    /// Lies in the program's own assets and not in the temporary folder, so Dispose has to delete
    /// it separately.
    /// </summary>
    private static readonly string ListFile = Path.Join(AppPaths.StreamingAssets, "res_base", "expansion_pack_info.xml");

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FaultyWebServer _web = new() { Content = [1, 2, 3] };
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();
    private ExpansionPackManager _packs;

    public ExpansionPackManagerTests()
    {
        ClientHost.Instance = new GameObject("host").AddComponent<TestHost>();
        ClientHost.Instance.UseExpansionPack = true;
        MainThreadTask.Init();
        Directory.CreateDirectory(Path.GetDirectoryName(ListFile)!);
        string digest = Convert.ToHexString(MD5.HashData(_web.Content));
        // Two of the five entries survive, "isles" and "forged". The others have an id or a digest
        // that would lead out of the folder as a path, or no name. The digest of "forged" is well
        // formed but doesn't fit the content, which shows only after the download.
        File.WriteAllText(ListFile, $"""
            <packs>
              <pack id="isles" name="More isles" url="/file.bin" md5="{digest}" />
              <pack id="../../scripts" name="Out of its folder" url="/file.bin" md5="{digest}" />
              <pack id="odd" name="Out of the other folder" url="/file.bin" md5="../../odd" />
              <pack id="nameless" url="/file.bin" md5="{digest}" />
              <pack id="forged" name="Not what it says" url="/file.bin" md5="{new string('0', 32)}" />
            </packs>
            """);
        _packs = Open();
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
        _web.Dispose();
        File.Delete(ListFile);
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ListHasOnlyPacksThatStayInTheirFolders()
    {
        // Lua counts from 1, so a nil list[3] shows that exactly two packs were listed.
        Assert.Equal("isles More isles forged", _scripts.Run("""
            local list = packs:get_PackInfoList()
            return list[1]:get_id() .. " " .. list[1]:get_name() .. " " .. list[2]:get_id() .. (list[3] and " more" or "")
            """));
        _packs.AddExpansionPackInfo("..", "", _web.Url, new('1', 32));
        _packs.AddExpansionPackInfo("a\u0001", "", _web.Url, new('1', 32)); // the file of records couldn't be written any more
        Assert.Equal(2, _packs.PackInfoList.Count);
        ClientHost.Instance.UseExpansionPack = false;
        // With the switch off, refreshing empties the list, and the state of a pack that isn't
        // listed is -1.
        _packs.RefreshGetExpansionPackInfoList();
        Assert.Equal("-1", _scripts.Run("return packs:GetPackStateType('isles')"));
    }

    [Fact]
    public void DownloadedPackIsRememberedUntilItIsInstalled()
    {
        // The answer is made of the id, the success and the state, where 1 is Downloaded; after
        // the installation below it is 2, Installed.
        Assert.Equal("isles true 1", Download("isles"));
        Assert.Equal("3 of 3", _scripts.Run("local _, info = packs:GetDownloadingInfo('isles') return info:get_finishedSize() .. ' of ' .. info:get_totalSize()"));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(_packs.MakePackFilePath("isles")));

        // The new manager knows the pack only from the record file. Lua's "packs" now means this
        // one, so the callback below is registered with it.
        _packs = Open();
        Assert.Equal(PackStateType.Downloaded, _packs.GetPackStateType("isles"));
        _scripts.Run("packs:RegInstallCallBack4Lua(function(id, success) answer = id .. ' ' .. tostring(success) .. ' ' .. packs:GetPackStateType(id) end)");
        _packs.OnInstallSucceeded("isles");
        Assert.Equal("isles true 2", Answer());
        Assert.Empty(Directory.GetFiles(_packs.GetDownloadedDir()));
        Assert.Equal(PackStateType.Installed, Open().GetPackStateType("isles"));
    }

    [Fact]
    public void GamesOnOneFolderRememberEachOthersPacks()
    {
        // Opened before the download, so it hasn't seen that record. When it writes its own, it
        // must keep the one that the first manager has added meanwhile.
        ExpansionPackManager other = Open();
        Download("isles");
        other.OnInstallSucceeded("forged");
        Assert.Equal((PackStateType.Downloaded, PackStateType.Installed), (Open().GetPackStateType("isles"), Open().GetPackStateType("forged")));
        // Forgets the installed "forged" but leaves the downloaded "isles" alone.
        other.ClearInstalledExpansionPack();
        Assert.Equal((PackStateType.Downloaded, PackStateType.NotDownloaded), (Open().GetPackStateType("isles"), Open().GetPackStateType("forged")));
    }

    /// <remarks>They share its file, which the first one deletes as soon as it has installed it.</remarks>
    [Fact]
    public void GamesThatWantOnePackAtOnceBothGetIt()
    {
        // Set before Instance is touched, so that the game's own manager works in the same folder
        // as _packs.
        ClientHost.Instance.AssetsPath = ClientHost.Instance.BackupAssetsPath = _folder;
        ExpansionPackManager other = Open(ExpansionPackManager.Instance);
        List<bool> downloads = [];
        foreach (ExpansionPackManager game in (ExpansionPackManager[])[_packs, other])
        {
            game.PackDownloaded += (_, download) => downloads.Add(download.Success);
            Assert.True(game.StartDownload("isles"));
        }
        // Frame returns true each time, so it merely runs one frame per check, in which the events
        // can arrive.
        Eventually.True(() => Frame() && downloads.Count == 2);
        Assert.DoesNotContain(false, downloads);

        // This deletes the shared file. The script then installs through the other manager, the
        // last one opened, which must report success although the file is gone.
        _packs.OnInstallSucceeded("isles");
        Assert.Equal("true", _scripts.Run("""
            answer = nil
            packs:RegInstallCallBack4Lua(function(id, success) answer = id .. " " .. tostring(success) end)
            return packs:StartInstallPackInGame("isles")
            """));
        Assert.Equal("isles true", Answer());
    }

    [Fact]
    public void InstallationThatNobodyReportsHasFailed()
    {
        Download("isles");
        // Points the host away from the test's folder, so that the game's own manager doesn't find
        // the record of "isles".
        ClientHost.Instance.AssetsPath = ClientHost.Instance.BackupAssetsPath = AppPaths.PersistentData;
        // The second start is refused while the first one is still running, hence "true false".
        Assert.Equal("true false", _scripts.Run("""
            answer = nil
            packs:RegInstallCallBack4Lua(function(id, success) answer = id .. " " .. tostring(success) .. " " .. packs:GetPackStateType(id) end)
            return tostring(packs:StartInstallPackInGame("isles")) .. " " .. tostring(packs:StartInstallPackInGame("isles"))
            """));
        Assert.Equal("isles false 1", Answer()); // the patcher knows only the game's own manager, which has no such pack
        // The failure has ended the installation and kept the pack as downloaded, so it can be
        // started again.
        Assert.True(_packs.StartInstallPackInGame("isles"));
    }

    [Fact]
    public void ForgedPackIsRefused()
    {
        Assert.Equal("forged false 0", Download("forged"));
        // Searches the subfolders too: neither the refused file nor a record of it is left.
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void PackDamagedSinceItsDownloadCanBeDownloadedAgain()
    {
        Download("isles");
        File.WriteAllText(_packs.MakePackFilePath("isles"), "damaged");
        // The failure has to take back the Downloaded state of the damaged file, or the next
        // StartDownload would be refused.
        _packs.OnInstallFailed("isles");
        Assert.Equal("isles true 1", Download("isles"));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(_packs.MakePackFilePath("isles")));
    }

    [Fact]
    public void ForgottenPackCanBeDownloadedAgain()
    {
        Download("isles");
        // A downloaded pack isn't fetched twice. Both CleanUp and, after an installation,
        // ClearInstalledExpansionPack make it available again.
        Assert.False(_packs.StartDownload("isles"));
        Assert.True(_packs.CleanUp());
        Assert.Equal("isles true 1", Download("isles"));
        _packs.OnInstallSucceeded("isles");
        Assert.True(_packs.ClearInstalledExpansionPack());
        Assert.Equal("isles true 1", Download("isles"));
    }

    /// <summary>
    /// In the first row the XML is sound and one state isn't a number, which costs that record
    /// alone. In the second the XML breaks off, so no record can be read, yet opening must still
    /// work.
    /// </summary>
    [Theory]
    [InlineData("<expansion_pack_record><item id='isles' state='1'/><item id='forged' state='many'/></expansion_pack_record>", PackStateType.Installed)]
    [InlineData("<expansion_pack_record><item id='isles' sta", PackStateType.NotDownloaded)]
    public void DamagedRecordsCostOnlyThemselves(string records, PackStateType expected)
    {
        Directory.CreateDirectory(Path.Join(_folder, "expack"));
        File.WriteAllText(Path.Join(_folder, "expack", "record.xml"), records);
        ExpansionPackManager packs = Open();
        Assert.Equal((expected, PackStateType.NotDownloaded), (packs.GetPackStateType("isles"), packs.GetPackStateType("forged")));
    }

    /// <summary>As after a start of the program.</summary>
    private ExpansionPackManager Open(ExpansionPackManager? game = null)
    {
        ExpansionPackManager packs = game ?? new(_folder);
        // Cuts the address at its last slash, so that the root and the "/file.bin" of the list
        // make up the server's address again. The root is set before the list is read.
        packs.SetPackUrlRoot(_web.Url[.._web.Url.LastIndexOf('/')]);
        packs.RefreshGetExpansionPackInfoList();
        LuaHelper.PushObject(_scripts.L, packs);
        LuaNativeApi.SetGlobal(_scripts.L, "packs");
        return packs;
    }

    /// <summary>What the script hears in the end, and what it then sees.</summary>
    private string? Download(string id)
    {
        // Clears the last answer first, or Answer would return it at once. "true" means that the
        // download was accepted, not that it has ended.
        Assert.Equal("true", _scripts.Run($$"""
            answer = nil
            packs:RegDownloadCallBack4Lua(function(id, success) answer = id .. " " .. tostring(success) .. " " .. packs:GetPackStateType(id) end)
            return packs:StartDownload("{{id}}")
            """));
        return Answer();
    }

    private string? Answer()
    {
        Eventually.True(() => Frame() && _scripts.Run("return answer") != "nil");
        return _scripts.Run("return answer");
    }

    private bool Frame()
    {
        // Gives the threads of the download and the server real time between two frames.
        Thread.Sleep(5);
        _world.RunFrame(0.02f);
        return true;
    }
}
