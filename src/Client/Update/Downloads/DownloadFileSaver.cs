using System.Net;
using Client.Update.Program;
using Engine;
using HLVEngine.Patcher;

namespace Client.Update.Downloads;

/// <summary>Downloads one file on the calling thread. A later attempt goes on where a broken one stopped.</summary>
/// <remarks>One download at a time; <see cref="Cancel"/> works from any thread.</remarks>
public sealed class DownloadFileSaver
{
    private const int ChunkSize = 32768; // bytes

    private volatile bool _isCancelled;

    /// <summary>After each chunk, and once more at the end.</summary>
    public event UpdateCallback? Progress;

    /// <summary>When the whole file is there under its name.</summary>
    public event EventHandler? Completed;

    /// <summary>Milliseconds to wait for the server's answer; 0: 100 seconds.</summary>
    /// <remarks>The default only serves a server next door; set what the real one needs.</remarks>
    public int Timeout { get; set; } = 100;

    public IWebProxy? Proxy { get; set; }

    /// <summary>Bytes that the file may have. A body may have no end.</summary>
    internal long Largest { get; set; } = DownloadCallbacks.UsualLargest;

    /// <summary>Asked after each chunk, also while nobody knows how much is still to come; "no" cancels the download.</summary>
    internal Func<bool>? IsWanted { get; set; }

    private bool IsCancelled => _isCancelled || IsWanted?.Invoke() is false;

    /// <summary>The file that lies beside an unfinished download.</summary>
    public static string GetTempPath(string path) => path + FileDownloader.FingerprintEnding;

    public static bool HasTempFile(string path) => File.Exists(GetTempPath(path));

    /// <summary>Downloads a file. When cancelled it returns without <see cref="Completed"/>.</summary>
    /// <exception cref="ArgumentException">The address is malformed or names something else than a network server.</exception>
    /// <exception cref="WebException">The server doesn't answer, answers with an error or breaks off.</exception>
    /// <exception cref="IOException">The file can't be written.</exception>
    public void Save(string url, string path)
    {
        _isCancelled = false;
        bool isWhole;
        try
        {
            isWhole = Download(url, path);
        }
        catch (UnauthorizedAccessException error)
        {
            throw new IOException(error.Message, error);
        }
        if (isWhole)
            Completed?.Invoke(this, EventArgs.Empty);
    }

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

    /// <summary>Stops the running download after its current chunk.</summary>
    public void Cancel() => _isCancelled = true;

    /// <returns>False when cancelled.</returns>
    private bool Download(string url, string path)
    {
        FileDownloader download = FileDownloader.Create(url, path, Proxy, Timeout);
        try
        {
            if (!Copy(download))
                return false;
            Report(download.GetLength(), download.GetLength());
            download.DeleteTempFile();
            return true;
        }
        finally
        {
            download.Close();
        }
    }

    /// <inheritdoc cref="Download"/>
    private bool Copy(FileDownloader download)
    {
        byte[] buffer = new byte[ChunkSize];
        Stream body = download.GetResponseStream();
        FileStream file = download.GetFileStream();
        long position = download.GetStartOffset();
        while (body.Read(buffer, 0, buffer.Length) is > 0 and int count)
        {
            if (IsCancelled)
                return false;
            if (Math.Max(position + count, download.GetLength()) > Largest)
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
