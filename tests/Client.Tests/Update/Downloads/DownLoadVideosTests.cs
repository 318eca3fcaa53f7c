/*
 * Runs DownLoadVideos from Lua against a local web server that can be told to misbehave. The
 * script's callbacks append their names to the global text "calls", and the tests compare that
 * text and the files on disk. Check registers the callbacks before it starts a check, because the
 * answers come through them. Nothing arrives unless frames run, so Calls and Frame keep the world
 * going while they wait.
 */
using Client.Settings;
using Client.Tests.Lua;
using Client.Update.Downloads;

namespace Client.Tests.Update.Downloads;

/// <summary>As scripts use it.</summary>
public sealed class DownLoadVideosTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FaultyWebServer _web = new() { Content = [1, 2, 3] };
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public DownLoadVideosTests()
    {
        ClientHost.Instance = new GameObject("host").AddComponent<TestHost>();
        // The callbacks are passed in the order exists, missing, failed, progress. fetchTwice asks
        // for the download twice in a row, which must still lead to a single request. A value is
        // joined to its name, as in "progress42 ".
        _scripts.Run("""
            function heard(name) return function(value) calls = (calls or "") .. name .. (value or "") .. " " end end
            function fetchTwice() heard "missing" () DownLoadVideos.DownLoadVideo() DownLoadVideos.DownLoadVideo() end
            function watch()
                DownLoadVideos.RegisterCall(heard "exists", fetchTwice, heard "failed", heard "progress")
            end
            """);
    }

    private string Target => Path.Join(_folder, "videos", "intro.mp4");

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
        _web.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void MissingFileIsFetchedOnce()
    {
        Check(_web.Url, Target);
        Assert.Matches(@"^missing (progress\d+ )*exists $", Calls(wanted: "exists"));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(Target));
        Check(_web.Url, Target);
        // The log is never emptied, so the second check adds its own "exists" directly behind the
        // first, with no "missing" or progress between them. The single request below shows that
        // the file on disk was enough.
        Assert.EndsWith("exists exists ", Calls(wanted: "exists exists"));
        Assert.Single(_web.Ranges);
    }

    [Theory]
    [InlineData("404 Not Found")]
    [InlineData("an empty answer")]
    [InlineData("no address")]
    [InlineData("no room")]
    public void FailureIsToldAndLeavesNothing(string what)
    {
        if (what == "no room")
            Directory.CreateDirectory(Target); // a folder has the file's name
        else if (what == "an empty answer")
            _web.Content = [];
        else
            _web.Status = what;
        Check(what == "no address" ? "nowhere" : _web.Url, Target);
        Assert.EndsWith("failed ", Calls(wanted: "failed"));
        // This counts files and not folders, so the folder made for "no room" doesn't disturb it.
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void FailureCanBeAnsweredWithAnotherTry()
    {
        _web.Status = "404 Not Found";
        _scripts.Run("function tryAgain() heard 'failed' () DownLoadVideos.RegisterCall(heard 'exists', nil, tryAgain) DownLoadVideos.DownLoadVideo() end");
        // tryAgain first stands in for the missing callback and logs "failed" without any
        // download. It then registers itself for failures, so the 404 logs the second "failed" and
        // starts the next attempt, and so on until the status is 200.
        _scripts.Run($"DownLoadVideos.RegisterCall(nil, tryAgain) DownLoadVideos.StartCheckFile('{_web.Url}', '{Target}')");
        Calls(wanted: "failed failed");
        _web.Status = "200 OK";
        Calls(wanted: "exists");
    }

    [Fact]
    public void FileThatNobodyWantsAnyMoreDoesntCome()
    {
        using SemaphoreSlim asked = new(0), answer = new(0);
        // The server holds its answer until the test lets it go, so ClearUp surely falls in the
        // middle of the request.
        _web.OnRequest = _ =>
        {
            asked.Release();
            answer.Wait();
        };
        Check(_web.Url, Target);
        Assert.True(asked.Wait(Eventually.Limit));
        DownLoadVideos.ClearUp();
        // Cleared before the answer is released, or the next request would wait for a second
        // release that doesn't come.
        _web.OnRequest = null;
        answer.Release();
        Check(_web.Url, Target + ".other");
        // The arrival of the other file gives the dropped one time to appear, which makes the
        // check below meaningful.
        Calls(wanted: "exists");
        Assert.False(File.Exists(Target));
    }

    [Fact]
    public void FileOfAnEarlierWishNeverGetsTheNameOfTheNext()
    {
        Check(_web.Url, Target);
        DownLoadVideos.StartCheckFile(_web.Url, Target + ".other");
        Eventually.True(() => Frame() && File.Exists(Target));
        Assert.False(File.Exists(Target + ".other"));
    }

    private void Check(string url, string path) => _scripts.Run($"watch() DownLoadVideos.StartCheckFile('{url}', '{path}')");

    private string? Calls(string wanted)
    {
        Eventually.True(() => Frame() && _scripts.Run("return calls")!.Contains(wanted, StringComparison.Ordinal));
        return _scripts.Run("return calls");
    }

    private bool Frame()
    {
        // The pause gives the transfer real time, while the world advances by half a second. The
        // result is true so that the call can stand before && in a polled condition.
        Thread.Sleep(5);
        _world.RunFrame(0.5f);
        return true;
    }
}
