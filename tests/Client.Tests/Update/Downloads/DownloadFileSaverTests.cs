/*
 * Downloads files with DownloadFileSaver from servers that break off, lie, stall or change their
 * content, and checks what is left in a temporary folder. An unfinished download leaves its bytes
 * in "file.bin.part" and a fingerprint of date and length in "file.bin.fp", from which a later
 * Save may go on. Tests of resuming therefore call BreakOff first, then change the server or those
 * files, and save again. AssertWhole ends most successful cases; it counts completions, so it
 * suits a test in which _saver has finished one file.
 */
using System.Net;
using Client.Update.Downloads;
using Client.Update.Program;
using Engine.Device;
using Engine.Web;
using GameServer;

namespace Client.Tests.Update.Downloads;

public sealed class DownloadFileSaverTests : IDisposable
{
    private const int Cut = 100_000;

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FaultyWebServer _server = new() { Content = new byte[250_000] };
    private readonly DownloadFileSaver _saver = new() { Timeout = (int)Eventually.Limit.TotalMilliseconds };
    private readonly List<DownloadProgressArgs> _progress = [];
    /// <summary>
    /// LongestSilence is static, so the test that shortens it would affect the others if Dispose
    /// didn't put this value back.
    /// </summary>
    private readonly TimeSpan _usualSilence = TransferWatch.LongestSilence;
    private int _completed;

    public DownloadFileSaverTests()
    {
        // The fixed seed gives the same bytes in each run, and random content shows up a shifted
        // or repeated piece, which zeros would hide.
        new Random(1).NextBytes(_server.Content);
        _saver.Progress += (_, progress) => _progress.Add(progress);
        _saver.Completed += (_, _) => _completed++;
    }

    private string Target => Path.Combine(_folder, "file.bin");

    public void Dispose()
    {
        TransferWatch.LongestSilence = _usualSilence;
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WholeFileArrivesWithOrWithoutAnnouncedLength(bool sendsLength)
    {
        _server.SendsLength = sendsLength;
        _saver.Save(_server.Url, Target);
        AssertWhole();
        // Without an announced length the last report has -1 for both total and received, yet 100
        // percent; with one it is 250000, 250000 and 100.
        long total = sendsLength ? _server.Content.Length : -1;
        Assert.Equal((total, total, 100), (_progress[^1].Total, _progress[^1].Received, _progress[^1].Percent));
    }

    [Fact]
    public void WhoeverTakesThePortOfAServerThatHasEndedIsAskedForNothing()
    {
        // The authority is host and port, so the server is still running and would answer; its
        // empty list of requests proves that neither kind of request was sent.
        WebAddress.EndServer(new Uri(_server.Url).Authority);
        Assert.Throws<WebException>(() => _saver.Save(_server.Url, Target));
        using Engine.Web.WebRequest request = Engine.Web.WebRequest.Get(_server.Url);
        Eventually.True(() => request.HasFailed);
        Assert.Empty(_server.Ranges);
        WebAddress.EndServer("");
    }

    [Theory]
    [InlineData("Tue, 01 Dec 2026 10:00:00 GMT", null)]
    [InlineData(null, "\"version 7\"")]
    [InlineData("2026-12-01 10:00", null)] // no date for the server, but the same text
    public void BrokenDownloadGoesOnWhereItStopped(string? date, string? tag)
    {
        (_server.LastModified, _server.Tag) = (date, tag);
        BreakOff();
        // Drops the reports of the broken attempt, so that the first one left belongs to the
        // resumed download.
        _progress.Clear();
        _saver.Save(_server.Url, Target);
        AssertWhole();
        // The first request is BreakOff's. The second save asks once without a range, to compare
        // the file with its fingerprint, and then for the bytes from 100000 on.
        Assert.Equal(["", "", $"bytes={Cut}-"], _server.Ranges);
        // Progress counts the bytes already on disk, so even the first report lies above the
        // 100000 of the earlier attempt.
        Assert.True(_progress[0].Received > Cut);
    }

    [Theory]
    [InlineData("the server doesn't know ranges")]
    [InlineData("the server refuses to send a part")]
    [InlineData("the server doesn't say which bytes it sends")]
    [InlineData("changed to the same length without a date")]
    [InlineData("changed to the same length with a weak tag")]
    [InlineData("changed with another date")]
    [InlineData("changed with another date, both written in an odd way")]
    [InlineData("changed to another length")]
    [InlineData("changed between the two requests")]
    [InlineData("changed between the two requests, to another length without a date")]
    [InlineData("the length is no longer known")]
    [InlineData("the file has become shorter than what is there")]
    [InlineData("the fingerprint is damaged")]
    public void BytesOfAnotherFileAreNeverPutTogether(string what)
    {
        // These must be set before BreakOff, because the fingerprint is written from what the
        // server says during that first attempt. A weak tag promises equal meaning but not equal
        // bytes, so it can't vouch for a partial file.
        if (what.EndsWith("without a date"))
            _server.LastModified = null;
        else if (what.EndsWith("weak tag"))
            (_server.LastModified, _server.Tag) = (null, "W/\"7\"");
        else if (what.EndsWith("odd way"))
            _server.LastModified = "2026-12-01 10:00";
        BreakOff();
        // Inverting makes every byte differ while the length stays the same, so a single old byte
        // left in the result fails the comparison.
        byte[] changed = [.. _server.Content.Select(value => (byte)~value)];
        switch (what)
        {
            case "the server doesn't know ranges":
                // Such a server answers with the whole file; added to the part, that would give
                // 350000 bytes.
                _server.KnowsRanges = false;
                break;
            case "the server refuses to send a part":
                _server.RefusesRanges = true;
                break;
            // Takes both the case without a date and the one with the weak tag. Neither length nor
            // date tells the files apart here.
            case var same when same.StartsWith("changed to the same length"):
                _server.Content = changed;
                break;
            case "the server doesn't say which bytes it sends":
                _server.NamesRanges = false;
                break;
            case "changed with another date":
            case "changed with another date, both written in an odd way":
                Change(changed);
                break;
            case "changed to another length":
                // The date stays as it was, so the length, 250003 instead of 250000, has to give
                // the change away.
                _server.Content = [.. changed, 1, 2, 3];
                break;
            case "changed between the two requests":
                // Request 3 is the one for the rest, after BreakOff's request and the comparison,
                // so the file changes when it has just been found unchanged.
                _server.OnRequest = number => { if (number == 3) Change(changed); };
                break;
            case "changed between the two requests, to another length without a date":
                _server.OnRequest = number => { if (number == 3) _server.Content = [.. changed, 1, 2, 3]; };
                break;
            case "the length is no longer known":
                _server.SendsLength = false;
                break;
            case "the file has become shorter than what is there":
                // The part has 250001 bytes, one more than the whole file, so there is no rest to
                // ask for.
                File.WriteAllBytes(Target + ".part", new byte[_server.Content.Length + 1]);
                break;
            case "the fingerprint is damaged":
                _server.Content = changed;
                // The size is no number and the date is empty, so nothing in the fingerprint can
                // match, while the content has changed at the same length.
                File.WriteAllText(Target + ".fp", "<finger_print time_stamp='' file_size='many'/>");
                break;
        }
        _saver.Save(_server.Url, Target);
        AssertWhole();

        void Change(byte[] content)
        {
            _server.Content = content;
            // The new date is a day later but written in the same manner as the old one, so the
            // value and not the format tells them apart.
            _server.LastModified = what.EndsWith("odd way") ? "2026-12-02 10:00" : "Wed, 02 Dec 2026 10:00:00 GMT";
        }
    }

    [Theory]
    [InlineData("404 Not Found", WebExceptionStatus.ProtocolError)]
    [InlineData("503 Service Unavailable", WebExceptionStatus.ProtocolError)]
    [InlineData("stall", WebExceptionStatus.Timeout)]
    [InlineData("too much promised", WebExceptionStatus.ConnectionClosed)]
    [InlineData("cut, with a length known to nobody", WebExceptionStatus.ConnectionClosed)]
    [InlineData("no end behind the last piece", WebExceptionStatus.ConnectionClosed)]
    [InlineData("no server", WebExceptionStatus.ConnectFailure)]
    public void FailureIsReportedAndLeavesTheOldFileAlone(string what, WebExceptionStatus expected)
    {
        File.WriteAllText(Target, "old");
        // The silence limit is cut to 0.3 seconds so that the stall is noticed long before the
        // saver's own generous timeout.
        if (what == "stall")
            (_server.StallAfter, TransferWatch.LongestSilence) = (Cut, TimeSpan.FromSeconds(0.3));
        else if (what == "too much promised")
            _server.LengthLie = 5;
        else if (what.StartsWith("cut"))
            (_server.SendsLength, _server.SendsPieces, _server.CutAfter) = (false, true, Cut);
        else if (what == "no end behind the last piece")
            (_server.SendsLength, _server.SendsPieces, _server.IsEndless, _server.LengthLie) = (false, true, true, -_server.Content.Length);
        else if (what == "no server")
            _server.Dispose();
        else
            _server.Status = what;
        Assert.Equal(expected, Assert.Throws<WebException>(() => _saver.Save(_server.Url, Target)).Status);
        Assert.Equal("old", File.ReadAllText(Target));
        Assert.Equal(0, _completed);
        if (!_server.SendsLength)
            Assert.Equal([Target], Directory.GetFiles(_folder)); // nobody could go on with the rest
    }

    [Fact]
    public void BodyWithoutEndIsGivenUpAndLeavesNothing()
    {
        (_server.SendsLength, _server.IsEndless) = (false, true);
        // The body has neither a length nor an end, so this limit, a little above the 250000 bytes
        // of content, is what stops the transfer.
        _saver.Largest = 300_000;
        Assert.Equal(WebExceptionStatus.MessageLengthLimitExceeded, Assert.Throws<WebException>(() => _saver.Save(_server.Url, Target)).Status);
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Fact]
    public void NearlyFinishedDownloadNeedsRoomOnlyForItsRest()
    {
        // The part alone is 1 GiB larger than the free space, so a check that asks for room for
        // the whole file would fail. With 10 GiB free, the part has 11 GiB and just 250000 bytes
        // are missing.
        _server.Omitted = DeviceInfo.GetFreeSpace(_folder) + (1L << 30);
        long length = _server.Omitted + _server.Content.Length;
        using (FileStream part = File.Create(Target + ".part"))
            part.SetLength(_server.Omitted); // a hole, which takes no room
        // Date and length must equal what the server will say, or the part would be thrown away
        // and fetched from the start.
        File.WriteAllText(Target + ".fp", $"<finger_print time_stamp='{_server.LastModified}' file_size='{length}'/>");
        _saver.Largest = length;
        Assert.True(_saver.Save(_server.Url, Target));
        Assert.Equal(length, new FileInfo(Target).Length);
    }

    [Fact]
    public void CompletePartNeedsNoFurtherBytes()
    {
        _server.LengthLie = 0;
        BreakOff();
        File.WriteAllBytes(Target + ".part", _server.Content);
        _saver.Save(_server.Url, Target);
        AssertWhole();
        // One request is BreakOff's and one compares the fingerprint; no third one with a range
        // follows, as nothing is missing.
        Assert.Equal(["", ""], _server.Ranges);
    }

    [Fact]
    public void CancelledDownloadKeepsWhatItHas()
    {
        // Kept in a variable because the same delegate is needed to take the handler off again
        // before the second save.
        EventHandler<DownloadProgressArgs> cancel = (_, _) => _saver.Cancel();
        _saver.Progress += cancel;
        _saver.Save(_server.Url, Target);
        // Cancelling at the first report means no second report, no completion and no target file,
        // but the temporary file stays. Save returns here without throwing.
        Assert.Equal((1, 0, false, true), (_progress.Count, _completed, File.Exists(Target), DownloadFileSaver.HasTempFile(Target)));
        _saver.Progress -= cancel;
        _saver.Save(_server.Url, Target);
        AssertWhole();
    }

    [Fact]
    public void CancelledDownloadDoesNotWaitForASilentServer()
    {
        using ManualResetEventSlim isOver = new();
        _server.OnRequest = _ =>
        {
            _saver.Cancel();
            // The server can't answer until isOver is set, which happens after Save has returned,
            // so Save can't have waited for the answer.
            isOver.Wait();
        };
        Assert.False(_saver.Save(_server.Url, Target));
        isOver.Set();
    }

    [Fact]
    public async Task GamesThatFetchTheSameFileAtOnceBothGetIt()
    {
        _server.LastModified = null; // nobody can go on with what the other has
        using FaultyWebServer mirror = new() { Content = _server.Content, LastModified = null };
        Task<bool>? other = null;
        _saver.Progress += (_, _) =>
        {
            // Starts the second saver at the first report and not again, so both work on the same
            // target at once. It has its own events, which is why _completed still ends at 1.
            other ??= Task.Run(() => new DownloadFileSaver { Timeout = _saver.Timeout }.Save(mirror.Url, Target));
            Thread.Sleep(10); // it could get in the way
        };
        Assert.True(_saver.Save(_server.Url, Target));
        Assert.True(await other!);
        AssertWhole();
    }

    [Fact]
    public void ServerOfTheSampleGameSendsOnlyTheRest()
    {
        File.WriteAllBytes(Path.Join(_folder, "source"), _server.Content);
        int port = FreePort.Find();
        using WebFiles web = new(port, _folder);
        string url = $"http://127.0.0.1:{port}/source";
        EventHandler<DownloadProgressArgs> cancel = (_, _) => _saver.Cancel();
        _saver.Progress += cancel;
        _saver.Save(url, Target);
        _saver.Progress -= cancel;
        // Created just to learn where a download would go on, and closed before the next save uses
        // the same files. The offset must equal what was received when the download was cancelled.
        FileDownloader rest = FileDownloader.Create(url, Target);
        rest.Close();
        Assert.Equal(_progress[0].Received, rest.GetStartOffset());
        _saver.Save(url, Target);
        // AssertWhole doesn't fit here, since the served "source" lies in the same folder and
        // would count as a second file.
        Assert.Equal(_server.Content, File.ReadAllBytes(Target));
    }

    [Fact]
    public void NextAddressIsTriedWhenOneFails()
    {
        _saver.SaveFromList([$"{_server.Url}:bad", "file:///etc/hostname", _server.Url], Target);
        AssertWhole();
        // With no usable address, or none at all, the list ends in an ArgumentException and not in
        // a WebException.
        Assert.Throws<ArgumentException>(() => _saver.SaveFromList(["nowhere", "file:///etc/hostname"], Target));
        Assert.Throws<ArgumentException>(() => _saver.SaveFromList([], Target));
    }

    [Fact]
    public void FileComesByFtpFromItsBeginning()
    {
        using TinyFtpServer ftp = new(_server.Content);
        // The fingerprint below has the right length, yet the part must not be used: its text
        // would stand at the start of the result.
        File.WriteAllText(Target + ".part", "of an earlier attempt");
        File.WriteAllText(Target + ".fp", $"<finger_print time_stamp='' file_size='{_server.Content.Length}'/>");
        _saver.Save(ftp.Url, Target);
        AssertWhole();
    }

    [Fact]
    public void GreetingWithoutEndIsGivenUp()
    {
        using TinyFtpServer ftp = new([]) { IsTalkative = true };
        _saver.Timeout = 500;
        Assert.Throws<WebException>(() => _saver.Save(ftp.Url, Target));
    }

    /// <summary>
    /// 3 of 7 is 42.86 percent and becomes 42. A total of 0 gives 0 and no division by zero, and
    /// one byte short of 3000000000 stays at 99, with numbers beyond the range of int.
    /// </summary>
    [Theory, InlineData(7, 3, 42), InlineData(0, 0, 0), InlineData(3_000_000_000, 2_999_999_999, 99)]
    public void ProgressIsCutToWholePercents(long total, long received, int percent)
        => Assert.Equal(percent, new DownloadProgressArgs(total, received).Percent);

    /// <summary>
    /// Leaves the first 100000 bytes as a part, without a target file, and lets the server send
    /// everything again. The interrupted save doesn't count as completed.
    /// </summary>
    private void BreakOff()
    {
        _server.CutAfter = Cut;
        Assert.Equal("date transfer not completed", Assert.Throws<WebException>(() => _saver.Save(_server.Url, Target)).Message);
        Assert.False(File.Exists(Target));
        _server.CutAfter = null;
    }

    private void AssertWhole()
    {
        Assert.Equal(_server.Content, File.ReadAllBytes(Target));
        // The target being alone in the folder shows that the part and its fingerprint have been
        // cleared away.
        Assert.Equal([Target], Directory.GetFiles(_folder));
        Assert.Equal(1, _completed);
    }
}
