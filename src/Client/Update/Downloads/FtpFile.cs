/*
 * Asks an FTP server for a whole file and keeps the answer open until the body is read. The
 * constructor does the waiting: it ends with a response and its length, or throws. OpenBody of the
 * base class then reads through GetContent, and Dispose ends the response. As CanResume is false,
 * FileDownloader deletes earlier bytes and doesn't call OpenRest, which would throw here.
 */
using System.Net;
using Engine.Web;
using WebRequest = System.Net.WebRequest;

#pragma warning disable SYSLIB0014 // the run time has no newer FTP client

namespace Client.Update.Downloads;

internal sealed class FtpFile : RemoteFile
{
    private readonly FtpWebResponse _response;

    public FtpFile(Uri address, IWebProxy? proxy, TimeSpan timeout, CancellationToken cancellation) : base(cancellation)
    {
        var request = (FtpWebRequest)WebRequest.Create(address);
        request.Timeout = (int)timeout.TotalMilliseconds;
        request.ReadWriteTimeout = (int)TransferWatch.LongestSilence.TotalMilliseconds;
        if (proxy is not null)
            request.Proxy = proxy;
        using Timer limit = new(_ => Abort(request), null, timeout, Timeout.InfiniteTimeSpan); // its own time begins anew with each line of the server
        using CancellationTokenRegistration end = cancellation.Register(() => Abort(request));
        try
        {
            _response = (FtpWebResponse)request.GetResponse();
        }
        catch (WebException)
        {
            // The timer and the caller both end the wait through Abort; the token tells them
            // apart, so only cancelling becomes an OperationCanceledException.
            cancellation.ThrowIfCancellationRequested();
            throw;
        }
        if (_response.StatusCode == FtpStatusCode.ConnectionClosed)
        {
            _response.Dispose();
            throw new WebException(
                $"Could not download \"{address.OriginalString}\" - FTP server closed the connection.", WebExceptionStatus.ConnectionClosed);
        }
        // Without time stamp and tag IsProof is false, so FileDownloader.Close discards an
        // unfinished file.
        Fingerprint = new("", _response.ContentLength);
    }

    public override bool CanResume => false;

    public override void Dispose() => _response.Dispose();

    protected override Stream GetContent() => _response.GetResponseStream();

    private static void Abort(FtpWebRequest request)
    {
        try
        {
            request.Abort();
        }
        catch (WebException)
        {
            // It tells so here as well as to whoever waits for the answer.
        }
    }
}
