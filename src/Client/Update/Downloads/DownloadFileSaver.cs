using System.Net;
using Engine.Assets;
using Engine.Device;
using HLVEngine;
using HLVEngine.Patcher;

namespace Client.Update.Downloads;

/// <summary>Downloads one file on the calling thread. A later attempt goes on where a broken one stopped.</summary>
/// <remarks>One download at a time; <see cref="Cancel"/> works from any thread.</remarks>
public sealed class DownloadFileSaver
{
    private const int ChunkSize = 32768; // bytes

    /// <summary>Bytes of a file when neither the caller nor the server says how many it has.</summary>
    private const long LargestUnknown = 1L << 30;

    /// <summary>Milliseconds that a cancelled download has to clean up after itself.</summary>
    private const int EndTimeout = 2000;

    private readonly Lock _transfer = new();
    private volatile CancellationTokenSource _cancellation = new();

    /// <summary>After each chunk, and once more at the end.</summary>
    public event EventHandler<DownloadProgressArgs>? Progress;

    /// <summary>When the whole file is there under its name.</summary>
    public event EventHandler? Completed;

    /// <summary>Milliseconds to wait for the server's answer; 0: 100 seconds.</summary>
    /// <remarks>The default only serves a server next door; set what the real one needs.</remarks>
    public int Timeout { get; set; } = 100;

    public IWebProxy? Proxy { get; set; }

    /// <summary>Bytes that the file may have; none: nobody knows. A body may have no end.</summary>
    internal long? Largest { get; set; }

    /// <summary>Bytes of the file that <see cref="SaveChecked"/> has seen to.</summary>
    internal long CheckedLength { get; private set; }

    /// <summary>Runs before a server is asked for a file, and may take its time to answer.</summary>
    internal Action? Fetching { get; set; }

    /// <summary>Runs before a file's digest is computed, which takes a while.</summary>
    internal Action? Checking { get; set; }

    /// <summary>Whether the present or the next download is to end; <see cref="Cancel"/> may come too late for the last one.</summary>
    internal bool IsCancelled => _cancellation.IsCancellationRequested;

    /// <summary>The file that lies beside an unfinished download.</summary>
    public static string GetTempPath(string path) => path + FileDownloader.FingerprintEnding;

    public static bool HasTempFile(string path) => File.Exists(GetTempPath(path));

    /// <summary>Sees to it that the right file is there: checks the one on disk, else fetches it and checks that.</summary>
    /// <param name="url">Where it is.</param>
    /// <param name="path">Where it goes.</param>
    /// <param name="md5">Its digest in 32 lower-case hexadecimal digits.</param>
    /// <returns>False when cancelled.</returns>
    /// <exception cref="InvalidDataException">Another file came than the expected one. It is gone.</exception>
    /// <inheritdoc cref="Save"/>
    public bool SaveChecked(string url, string path, string md5) => InTurn(path, () =>
    {
        if (!File.Exists(path) || HasTempFile(path) || !IsRight(path, md5)) // a broken download goes on where it stopped
        {
            if (!Fetch(url, path))
                return false;
            if (!IsRight(path, md5))
                throw new InvalidDataException("another file came than the expected one");
        }
        return !IsCancelled;
    });

    /// <summary>Downloads a file.</summary>
    /// <returns>False when cancelled; then <see cref="Completed"/> isn't raised.</returns>
    /// <exception cref="ArgumentException">The address is malformed or names something else than a network server.</exception>
    /// <exception cref="WebException">The server doesn't answer, answers with an error or breaks off.</exception>
    /// <exception cref="IOException">The file can't be written; <see cref="DiskFullException.IsBehind"/> tells whether there is no room for it.</exception>
    public bool Save(string url, string path) => InTurn(path, () => Fetch(url, path));

    /// <summary>Tries several addresses until one works.</summary>
    /// <exception cref="Exception">That of the last address, when none does.</exception>
    public void SaveFromList(IReadOnlyList<string> urls, string path)
    {
        if (urls is null)
            throw new ArgumentException("Url list not specified.");
        if (urls.Count == 0)
            throw new ArgumentException("Url list empty.");
        for (int i = 0; ; i++)
        {
            try
            {
                Save(urls[i], path);
                return;
            }
            catch (Exception error) when (i < urls.Count - 1)
            {
                Log.Warning($"trying the next address: {error.Message}");
            }
        }
    }

    /// <summary>For a thread pool: takes a pair of an address, or a list of them, and a path.</summary>
    public void RunWorkItem(object? item)
    {
        switch (item)
        {
            case (string url, string path):
                Save(url, path);
                break;
            case (IReadOnlyList<string> urls, string path):
                SaveFromList(urls, path);
                break;
            default:
                throw new ArgumentException("a download needs an address and a path", nameof(item));
        }
    }

    /// <summary>Stops the running download, also while it waits for the server, or else the next one.</summary>
    public void Cancel() => _cancellation.Cancel();

    /// <summary>Cancels, and waits until what nobody could go on with is gone: the game ends.</summary>
    internal void End()
    {
        Cancel();
        if (_transfer.TryEnter(EndTimeout))
            _transfer.Exit();
    }

    /// <summary>Keeps other games away from a file, who may want it too.</summary>
    private bool InTurn(string path, Func<bool> save)
    {
        try
        {
            using IDisposable turn = SafeFile.Reserve(path, _cancellation.Token.ThrowIfCancellationRequested);
            return save();
        }
        catch (OperationCanceledException)
        {
            return false;
        }
        catch (UnauthorizedAccessException error)
        {
            throw new IOException(error.Message, error);
        }
        finally
        {
            if (IsCancelled)
                _cancellation = new();
        }
    }

    private bool Fetch(string url, string path)
    {
        Fetching?.Invoke();
        if (IsCancelled || !Download(url, path))
            return false;
        Completed?.Invoke(this, EventArgs.Empty);
        return true;
    }

    /// <summary>Checks a file; a wrong one is deleted.</summary>
    private bool IsRight(string path, string md5)
    {
        Checking?.Invoke();
        if (Downloader.ComputeMd5(path, out long length) == md5)
        {
            CheckedLength = length;
            return true;
        }
        File.Delete(path);
        return false;
    }

    /// <inheritdoc cref="Save"/>
    private bool Download(string url, string path)
    {
        using Lock.Scope transfer = _transfer.EnterScope();
        FileDownloader download = FileDownloader.Create(url, path, Proxy, Timeout, _cancellation.Token);
        try
        {
            if (!Copy(download, FindRoom(download, path)))
                return false;
            Report(download.GetLength(), download.GetLength());
            download.DeleteTempFile();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            download.Discard(); // what it has would only fill the disk further
            throw;
        }
        finally
        {
            download.Close();
        }
    }

    /// <summary>The bytes that the file may have here. One of unknown length may take half of the free room.</summary>
    private long FindRoom(FileDownloader download, string path)
    {
        long free = DeviceInfo.GetFreeSpace(path);
        long most = Largest ?? (download.HasLength ? DownloadCallbacks.UsualLargest : LargestUnknown);
        if (free < 0)
            return most;
        if (!download.HasLength)
            return Math.Min(most, free / 2);
        if (download.GetLength() <= most && download.GetLength() - download.GetStartOffset() > free)
            throw new DiskFullException($"there is no room for {download.GetLength()} bytes");
        return most;
    }

    /// <inheritdoc cref="Download"/>
    private bool Copy(FileDownloader download, long most)
    {
        byte[] buffer = new byte[ChunkSize];
        Stream body = download.GetResponseStream();
        FileStream file = download.GetFileStream();
        long position = download.GetStartOffset();
        while (body.Read(buffer, 0, buffer.Length) is > 0 and int count)
        {
            if (IsCancelled)
                return false;
            if (Math.Max(position + count, download.GetLength()) > most)
            {
                download.Discard();
                throw new WebException("the file is too large", WebExceptionStatus.MessageLengthLimitExceeded);
            }
            file.Write(buffer, 0, count);
            position += count;
            if (download.HasLength)
                Report(download.GetLength(), position);
            if (IsCancelled)
                return false;
        }
        if (download.HasLength && position != download.GetLength())
            throw new WebException("date transfer not completed", WebExceptionStatus.ConnectionClosed);
        return true;
    }

    private void Report(long total, long received) => Progress?.Invoke(this, new(total, received));
}
