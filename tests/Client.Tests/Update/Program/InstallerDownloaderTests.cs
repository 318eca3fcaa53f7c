/*
 * Checks that InstallerDownloader fetches an installer, starts it only with the right digest and
 * clears old ones away. Run hands over the folder, version 12, the address and the digest, starts
 * the download, waits until it is no longer running and returns the result. The Launcher set here
 * notes the path of the installer instead of starting it. The web server's request count shows
 * whether a file already there was used.
 */
using System.Security.Cryptography;
using Client.Core.Threads;
using Client.Tests.Sdk;
using Client.Update.Panels;
using Client.Update.Program;

namespace Client.Tests.Update.Program;

public sealed class InstallerDownloaderTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FaultyWebServer _web = new() { Content = [1, 2, 3, 4, 5] };
    private readonly InstallerDownloader _downloader;
    private readonly List<string> _launched = [];

    public InstallerDownloaderTests() => _downloader = new() { Launcher = _launched.Add };

    /// <summary>
    /// The number is the version that Run passes to SetParams.
    /// </summary>
    private string Installer => Path.Join(_folder, "installer_12.exe");

    public void Dispose()
    {
        _web.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)] // the server tells no length
    [InlineData(false, true)]
    public void OnlyAnInstallerWithTheRightDigestIsStarted(bool isRight, bool sendsLength)
    {
        _web.SendsLength = sendsLength;
        string status = "";
        // The server calls this before it answers, so the text is taken while no byte has arrived.
        _web.OnRequest = _ => status = _downloader.GetStatusText();
        InstallerResult result = Run(isRight ? Digest() : new string('0', 32));
        Assert.Equal(isRight ? InstallerResult.Started : InstallerResult.Failed, result);
        Assert.Equal(isRight, File.Exists(Installer));
        Assert.Equal(isRight ? [Installer] : [], _launched);
        Assert.Equal("downloading installer", status); // before its first bytes
    }

    [Fact]
    public void InstallerThatIsThereIsTakenOnlyIfItIsWhole()
    {
        // Two of the five bytes are there, which don't have the digest. After the first run the
        // file is whole, so the second one starts it without a request.
        File.WriteAllBytes(Installer, [1, 2]);
        Assert.Equal(InstallerResult.Started, Run(Digest()));
        int requests = _web.Ranges.Count;
        Assert.Equal(InstallerResult.Started, Run(Digest()));
        Assert.Equal(requests, _web.Ranges.Count);
        Assert.Equal([Installer, Installer], _launched);
    }

    /// <summary>
    /// Without an address of its own a row uses the web server's. In the last two the server would
    /// answer well, so the failure comes from the address alone.
    /// </summary>
    [Theory]
    [InlineData("404 Not Found", null)]
    [InlineData("200 OK", "file:///etc/hostname")]
    [InlineData("200 OK", "nonsense")]
    public void FailedDownloadIsNoSuccess(string status, string? url)
    {
        _web.Status = status;
        Assert.Equal(InstallerResult.Failed, Run(Digest(), url));
    }

    [Fact]
    public void UnforeseenErrorIsNoSuccessEither()
    {
        // The error must end as a result; if it left IsRunning set, Run would wait until its
        // limit.
        _downloader.Launcher = _ => throw new InvalidOperationException("no");
        Assert.Equal(InstallerResult.Failed, Run(Digest()));
    }

    [Fact]
    public void PhoneInstallsThePackageItself()
    {
        NotingApp app = new();
        using PhoneStage phone = new(app);
        // Without a Launcher the downloader takes the platform's own way, which on the phone is an
        // .apk given to the app. That call is looked for after a few frames.
        _downloader.Launcher = null;
        MainThreadTask.Init();
        Assert.Equal(InstallerResult.Started, Run(Digest()));
        phone.Run("", frames: 3);
        Assert.Contains($"install({Path.Join(_folder, "installer_12.apk")})", app.Calls);
    }

    [Fact]
    public void OldInstallersGoAndTheWantedOneStays()
    {
        // Version 11 has to go, while the wanted installer stays together with the .fp file that
        // belongs to it.
        foreach (string name in new[] { "installer_11.exe", "installer_12.exe", "installer_12.exe.fp" })
            File.WriteAllText(Path.Join(_folder, name), "");
        _downloader.ClearTempDirExceptForPackFile(12, _folder);
        Assert.Equal(["installer_12.exe", "installer_12.exe.fp"], Directory.GetFiles(_folder).Select(Path.GetFileName).Order());
        _downloader.ClearTempDir(_folder);
        Assert.Empty(Directory.GetFiles(_folder));
        // A folder that doesn't exist is no error.
        _downloader.ClearTempDir(_folder + "/missing");
    }

    private string Digest() => Convert.ToHexStringLower(MD5.HashData(_web.Content));

    private InstallerResult Run(string md5, string? url = null)
    {
        _downloader.SetParams(new(_folder, new UpdateTextTable(), 12, url ?? _web.Url, md5, _folder));
        Assert.True(_downloader.Start(null));
        Eventually.True(() => !_downloader.IsRunning);
        return _downloader.GetResult();
    }
}
