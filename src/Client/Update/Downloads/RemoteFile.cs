using System.Net;

namespace Client.Update.Downloads;

/// <summary>A server's answer to the request for a file. The body isn't read yet.</summary>
internal abstract class RemoteFile : IDisposable
{
    /// <summary>Stands for a length or a place that the server hasn't told.</summary>
    protected const long Unknown = -1;

    public Fingerprint Fingerprint { get; protected init; }

    /// <summary>Whether the server may be asked for the rest of a file.</summary>
    public abstract bool CanResume { get; }

    /// <summary>The byte that the body begins with.</summary>
    public virtual long Start => 0;

    /// <param name="url">With the scheme http, https or ftp.</param>
    /// <param name="proxy">None: the system's.</param>
    /// <param name="timeout">How long to wait for the answer.</param>
    /// <exception cref="ArgumentException">The address is malformed or names something else than a network server.</exception>
    /// <exception cref="WebException">There is no answer, or it is an error.</exception>
    public static RemoteFile Open(string url, IWebProxy? proxy, TimeSpan timeout)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address)
            || (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps && address.Scheme != Uri.UriSchemeFtp))
            throw new ArgumentException($"Could not parse the URL \"{url}\" - it's either malformed or is an unknown protocol.");
        Log.Warning("GetRequest url:" + url);
        return address.Scheme == Uri.UriSchemeFtp
            ? new FtpFile(address, proxy, timeout)
            : new HttpFile(address, proxy, timeout);
    }

    /// <summary>Asks again, for the rest only. The server may send the whole file all the same.</summary>
    public virtual RemoteFile OpenRest(long start) => throw new NotSupportedException();

    /// <remarks>A broken connection only ends it when the length is known, so compare that.</remarks>
    /// <param name="cancellation">Ends a read that waits for the server.</param>
    public abstract Stream OpenBody(CancellationToken cancellation);

    public abstract void Dispose();
}
