using System.Net;
using Engine.Assets;

namespace Client.Update.Downloads;

/// <summary>Opens a download so that it goes on where an earlier attempt stopped. The caller copies the bytes.</summary>
/// <remarks>
/// An unfinished download lies beside its target, with the endings ".part" and ".fp" (what it belongs to). Only
/// <see cref="DeleteTempFile"/> brings it under its name, so a file without ".fp" beside it is always whole.
/// One thread at a time.
/// </remarks>
public sealed class FileDownloader
{
    internal const string FingerprintEnding = ".fp";

    private const int DefaultTimeout = 100_000; // milliseconds

    private readonly string _path;
    private readonly FileStream _file;
    private RemoteFile _remote;
    private Fingerprint _fingerprint;
    private long _startOffset;
    private Stream? _body;

    private FileDownloader(string url, string path, IWebProxy? proxy, TimeSpan timeout, CancellationToken cancellation)
    {
        _path = path;
        _remote = Open(url, proxy, timeout, cancellation);
        try
        {
            _fingerprint = _remote.Fingerprint;
            if (!CanGoOn || _fingerprint != Fingerprint.Read(FingerprintPath))
                File.Delete(PartPath);
            _startOffset = CountKnownBytes();
            if (_startOffset > 0 && _startOffset < GetLength())
                RequestRest();
            _fingerprint.Write(FingerprintPath);
            _file = new(PartPath, FileMode.Append, FileAccess.Write, FileShare.Read);
        }
        catch
        {
            _remote.Dispose();
            throw;
        }
    }

    /// <summary>Whether the server has said how long the file is.</summary>
    public bool HasLength => GetLength() >= 0;

    /// <summary>Whether a later attempt can make use of what this one gets.</summary>
    private bool CanGoOn => HasLength && _fingerprint.IsProof;

    private string PartPath => _path + ".part";

    private string FingerprintPath => _path + FingerprintEnding;

    /// <param name="url">With the scheme http, https or ftp.</param>
    /// <param name="path">Where the finished file goes.</param>
    /// <param name="proxy">None: the system's.</param>
    /// <param name="timeout">Milliseconds to wait for each answer; 0: 100 seconds.</param>
    /// <param name="cancellation">Ends every wait for the server, also for what is read later.</param>
    /// <exception cref="ArgumentException">The address is malformed or names something else than a network server.</exception>
    /// <exception cref="WebException">There is no answer, or it is an error.</exception>
    /// <exception cref="OperationCanceledException">Nobody wants it any more.</exception>
    public static FileDownloader Create(string url, string path, IWebProxy? proxy = null, int timeout = 0, CancellationToken cancellation = default)
        => new(url, path, proxy, TimeSpan.FromMilliseconds(timeout == 0 ? DefaultTimeout : timeout), cancellation);

    /// <summary>Bytes of the whole file; -1 when unknown.</summary>
    public long GetLength() => _fingerprint.FileSize;

    /// <summary>Bytes kept from earlier attempts.</summary>
    public long GetStartOffset() => _startOffset;

    /// <summary>What is still to be read: empty when all of it is there. Ends early when the connection is cut.</summary>
    public Stream GetResponseStream() => _body ??= _startOffset == GetLength() ? Stream.Null : _remote.OpenBody();

    /// <summary>Where the bytes go, behind those of earlier attempts.</summary>
    public FileStream GetFileStream() => _file;

    /// <summary>Ends a complete download: the file gets its name, and nothing else stays.</summary>
    public void DeleteTempFile()
    {
        _file.Dispose();
        SafeFile.WhenFree(() => File.Move(PartPath, _path, overwrite: true));
        SafeFile.WhenFree(() => File.Delete(FingerprintPath));
    }

    /// <summary>Gives up a download that no later attempt should go on with.</summary>
    public void Discard()
    {
        _file.Dispose();
        File.Delete(PartPath);
        File.Delete(FingerprintPath);
    }

    /// <summary>Ends the attempt. What is there stays if the next one can go on with it.</summary>
    public void Close()
    {
        _body?.Dispose();
        _remote.Dispose();
        if (CanGoOn)
            _file.Dispose();
        else
            Discard();
    }

    private static RemoteFile Open(string url, IWebProxy? proxy, TimeSpan timeout, CancellationToken cancellation)
    {
        try
        {
            return RemoteFile.Open(url, proxy, timeout, cancellation);
        }
        catch (WebException error)
        {
            throw new WebException($"Error downloading \"{url}\": {error.Message}", error, error.Status, response: null);
        }
    }

    /// <summary>The bytes on disk that the remote file begins with; others are deleted.</summary>
    private long CountKnownBytes()
    {
        FileInfo part = new(PartPath);
        if (!part.Exists)
            return 0;
        if (_remote.CanResume && part.Length <= GetLength())
            return part.Length;
        part.Delete();
        return 0;
    }

    /// <summary>Asks for the missing bytes. Begins anew when the server sends others, as when the file has just changed.</summary>
    private void RequestRest()
    {
        _remote = _remote.OpenRest(_startOffset);
        if (_remote.Start == _startOffset && _remote.Fingerprint.FileSize == GetLength()
            && Agree(_remote.Fingerprint.TimeStamp, _fingerprint.TimeStamp) && Agree(_remote.Fingerprint.Tag, _fingerprint.Tag))
            return;
        if (_remote.Start != 0)
            _remote = _remote.OpenRest(0);
        File.Delete(PartPath);
        _startOffset = 0;
        _fingerprint = _remote.Fingerprint;
    }

    /// <remarks>Some servers leave out with a part what they tell with the whole.</remarks>
    private static bool Agree(string sent, string known) => sent == "" || sent == known;
}
