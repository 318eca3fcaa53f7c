/*
 * Checks Downloader against a FaultyWebServer on this machine: digests, refusals, failures and
 * resumed transfers. The constructor fills the content with bytes and hooks TaskFinished, whose
 * results go into a blocking queue. Run adds and starts one task, and Next then takes the oldest
 * result from the queue or fails after a time limit. A test sets the server's faults before the
 * request they are meant for, and reads the Range headers that the server has noted to see whether
 * bytes were fetched anew, resumed or not asked for.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using Client.Update.Downloads;

namespace Client.Tests.Update.Downloads;

public sealed class DownloaderTests : IDisposable
{
    /// <summary>
    /// Lies inside the 250,000 bytes of content, so a download broken off here has 150,000 bytes
    /// left to resume.
    /// </summary>
    private const int Cut = 100_000;

    /// <summary>
    /// The subfolder doesn't exist yet, so a test that needs a file in it beforehand creates it;
    /// Dispose deletes its parent.
    /// </summary>
    private readonly string _folder = Path.Join(Directory.CreateTempSubdirectory().FullName, "new");
    private readonly FaultyWebServer _web = new() { Content = new byte[250_000] };
    private readonly BlockingCollection<DownloadTaskInfo> _ended = [];
    private readonly Downloader _downloads;

    public DownloaderTests()
    {
        // The fixed seed gives the same content, and so the same digest, in each run.
        new Random(1).NextBytes(_web.Content);
        _downloads = new(_folder);
        _downloads.TaskFinished += (_, end) => _ended.Add(end.Info);
    }

    private string Digest => Convert.ToHexStringLower(MD5.HashData(_web.Content));

    public void Dispose()
    {
        _downloads.Dispose();
        _web.Dispose();
        Directory.Delete(Path.GetDirectoryName(_folder)!, recursive: true);
    }

    [Fact]
    public void FinishedFileHasItsDigestAndIsntFetchedAgain()
    {
        DownloadTaskInfo ended = Run(Digest);
        Assert.Equal(new(Digest, _web.Url, Path.Join(_folder, Digest), DownloadState.Completed, _web.Content.Length, _web.Content.Length), ended);
        Assert.Equal(_web.Content, File.ReadAllBytes(ended.localPath));
        Assert.False(_downloads.StartTask(Digest));

        int requests = _web.Ranges.Count;
        // StartTask has just refused the finished task. Once reset it runs again, but finds the
        // whole file and sends no request.
        _downloads.ResetTask(Digest);
        Assert.Equal(ended, Run(Digest));
        Assert.Equal(requests, _web.Ranges.Count);
    }

    [Fact]
    public void DamagedFileIsRefusedAndTheNextOneHasItsTurn()
    {
        string wrong = new('0', 32);
        Directory.CreateDirectory(_folder);
        File.WriteAllText(Path.Join(_folder, Digest), "damaged since the last run");
        // Three tasks are queued at once: a digest that the content doesn't have, an address that
        // isn't a web one, and a right task whose file is already there but damaged.
        foreach ((string md5, string url) in new[] { (wrong, _web.Url), (wrong.Replace('0', '1'), "file:///etc/hostname"), (Digest, _web.Url) })
        {
            _downloads.AddTask(md5, url);
            Assert.True(_downloads.StartTask(md5));
        }
        Assert.Equal([DownloadState.Failed, DownloadState.Failed, DownloadState.Completed], Enumerable.Range(0, 3).Select(_ => Next().status));
        Assert.True(_downloads.GetTaskError(wrong, out DownloadErrorKind kind, out _, out _));
        Assert.Equal(DownloadErrorKind.DigestMismatch, kind);
        // The refused download has left nothing behind, not even a partial file.
        Assert.Equal([Path.Join(_folder, Digest)], Directory.GetFiles(_folder));
        Assert.Equal(_web.Content, File.ReadAllBytes(Path.Join(_folder, Digest)));
    }

    [Fact]
    public void FailureSaysWhatTheServerDidAndCanBeRepeated()
    {
        _web.CutAfter = Cut;
        Assert.Equal(DownloadState.Failed, Run(Digest).status);
        Assert.True(_downloads.GetTaskError(Digest, out DownloadErrorKind kind, out int status, out string? message));
        Assert.Equal((DownloadErrorKind.Network, 8, "date transfer not completed"), (kind, status, message));
        _web.CutAfter = null;
        Assert.Equal(DownloadState.Completed, Run(Digest).status);
        // The second try asks for byte 100,000 onwards, so what came before the cut was kept.
        Assert.Equal($"bytes={Cut}-", _web.Ranges[^1]);
    }

    [Fact]
    public void DownloadStoppedAndStartedAgainGoesOnAndEndsOnce()
    {
        _web.StallAfter = Cut;
        _downloads.AddTask(Digest, _web.Url);
        _downloads.StartTask(Digest);
        // Stopping earlier would leave fewer bytes than Cut and change the range that is expected
        // below.
        Eventually.True(() => _downloads.GetTaskInfo(Digest, out DownloadTaskInfo info) && info.finishedSize == Cut);
        _web.StallAfter = null;
        Assert.True(_downloads.StopTask(Digest));
        Assert.False(_downloads.StopTask(Digest));
        Assert.True(_downloads.StartTask(Digest));
        Assert.Equal(DownloadState.Completed, Next().status);
        Assert.Equal($"bytes={Cut}-", _web.Ranges[^1]);
        // Stopping raises no event of its own, so a second result would mean that the stopped
        // transfer had reported too.
        Assert.False(_ended.TryTake(out _, 100));
    }

    [Fact]
    public void StoppedDownloadOfUnknownLengthEndsTheTransferToo()
    {
        _web.SendsLength = false;
        _web.OnRequest = number =>
        {
            // Runs on the server's thread before the first answer, so the stop comes before any
            // content has arrived.
            if (number == 1)
                _downloads.StopTask(Digest);
        };
        _downloads.AddTask(Digest, _web.Url);
        _downloads.StartTask(Digest);
        Eventually.True(() => _downloads.GetTaskInfo(Digest, out DownloadTaskInfo info) && info.status == DownloadState.Idle);
        Assert.Equal(DownloadState.Completed, Run(Digest).status);
        Assert.Equal(2, _web.Ranges.Count); // the first transfer left no whole file behind
    }

    private DownloadTaskInfo Run(string md5)
    {
        _downloads.AddTask(md5, _web.Url);
        Assert.True(_downloads.StartTask(md5));
        return Next();
    }

    private DownloadTaskInfo Next()
    {
        Assert.True(_ended.TryTake(out DownloadTaskInfo info, Eventually.Limit));
        return info;
    }
}
