using System.Net;

namespace Client.Update.Downloads;

/// <summary>A server's answer to the request for a file. The body isn't read yet.</summary>
/// <param name="cancellation">Ends every wait for the server.</param>
internal abstract class RemoteFile(CancellationToken cancellation) : IDisposable
{
    /// <summary>Stands for a length or a place that the server hasn't told.</summary>
    protected const long Unknown = -1;

    public Fingerprint Fingerprint { get; protected init; }

    protected CancellationToken Cancellation { get; } = cancellation;

    /// <summary>Whether the server may be asked for the rest of a file.</summary>
    public abstract bool CanResume { get; }

    /// <summary>The byte that the body begins with.</summary>
    public virtual long Start => 0;

    /// <param name="url">With the scheme http, https or ftp.</param>
    /// <param name="proxy">None: the system's.</param>
    /// <param name="timeout">How long to wait for the answer.</param>
    /// <param name="cancellation">Ends every wait for the server.</param>
    /// <exception cref="ArgumentException">The address is malformed or names something else than a network server.</exception>
    /// <exception cref="WebException">There is no answer, or it is an error.</exception>
    /// <exception cref="OperationCanceledException">Nobody wants it any more.</exception>
    public static RemoteFile Open(string url, IWebProxy? proxy, TimeSpan timeout, CancellationToken cancellation)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address)
            || (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps && address.Scheme != Uri.UriSchemeFtp))
            throw new ArgumentException($"Could not parse the URL \"{url}\" - it's either malformed or is an unknown protocol.");
        Log.Warning("GetRequest url:" + url);
        return address.Scheme == Uri.UriSchemeFtp
            ? new FtpFile(address, proxy, timeout, cancellation)
            : new HttpFile(address, proxy, timeout, cancellation);
    }

    /// <summary>Asks again, for the rest only. The server may send the whole file all the same.</summary>
    public virtual RemoteFile OpenRest(long start) => throw new NotSupportedException();

    /// <remarks>A broken connection only ends it when the length is known, so compare that.</remarks>
    public Stream OpenBody() => new ResponseBody(GetContent(), Fingerprint.FileSize != Unknown, Cancellation);

    public abstract void Dispose();

    protected abstract Stream GetContent();
}
