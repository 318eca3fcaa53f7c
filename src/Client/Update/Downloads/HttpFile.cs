/*
 * Gets a file over HTTP, whole or from a given byte on, and takes its fingerprint from the
 * headers. The public constructor makes the client and asks for the whole file; OpenRest ends that
 * answer and hands the same client to a new instance, which replaces the old one. Send returns
 * once the headers are there, so the body is read later through GetContent.
 */
using System.Net;
using System.Net.Http.Headers;
using Engine.Web;

namespace Client.Update.Downloads;

internal sealed class HttpFile : RemoteFile
{
    private const int MostRedirects = 50;

    private readonly HttpClient _client;
    private readonly Uri _address;
    private readonly HttpResponseMessage _response;

    public HttpFile(Uri address, IWebProxy? proxy, TimeSpan timeout, CancellationToken cancellation)
        : this(CreateClient(proxy, timeout), address, start: 0, known: default, cancellation) { }

    private HttpFile(HttpClient client, Uri address, long start, Fingerprint known, CancellationToken cancellation) : base(cancellation)
    {
        _client = client;
        _address = address;
        using HttpRequestMessage request = new(HttpMethod.Get, address);
        if (start > 0)
        {
            // The range has no end: a start of 500 is sent as "bytes=500-".
            request.Headers.Range = new(start, null);
            if (known.Condition.Length > 0)
                request.Headers.TryAddWithoutValidation("If-Range", known.Condition); // a file that has changed comes whole
        }
        _response = Send(client, request, cancellation);
        Fingerprint = ReadFingerprint();
    }

    public override bool CanResume => true;

    /// <summary>
    /// After OpenRest(500), a 206 with "bytes 500-999/1000" gives 500, a 200 gives 0 as the whole
    /// file comes, and a refusal gives -1, upon which FileDownloader asks again from 0.
    /// </summary>
    public override long Start => !_response.IsSuccessStatusCode ? Unknown : IsPartial ? _response.Content.Headers.ContentRange?.From ?? Unknown : 0;

    private bool IsPartial => _response.StatusCode == HttpStatusCode.PartialContent;

    public override RemoteFile OpenRest(long start)
    {
        Log.Warning("GetRequest url:" + _address.OriginalString);
        _response.Dispose();
        // The client lives on in the new instance, so disposing this one afterwards would break
        // the new one's requests and body.
        return new HttpFile(_client, _address, start, Fingerprint, Cancellation);
    }

    public override void Dispose()
    {
        _response.Dispose();
        _client.Dispose();
    }

    protected override Stream GetContent() => _response.Content.ReadAsStream();

    private static HttpClient CreateClient(IWebProxy? proxy, TimeSpan timeout)
    {
        SocketsHttpHandler handler = new()
        {
            MaxAutomaticRedirections = MostRedirects,
            Credentials = CredentialCache.DefaultCredentials,
        };
        if (proxy is not null)
            handler.Proxy = proxy;
        // This limits the wait for the headers only; ResponseBody watches over the body.
        return new(handler) { Timeout = timeout };
    }

    private static HttpResponseMessage Send(HttpClient client, HttpRequestMessage request, CancellationToken cancellation)
    {
        HttpResponseMessage? response = null;
        try
        {
            WebAddress.CheckServer(request.RequestUri!);
            response = client.Send(request, HttpCompletionOption.ResponseHeadersRead, cancellation);
            // A 4xx to a range request is handed back and the client stays usable for a second
            // try; without a range, or with a 5xx, the status throws.
            bool refusesRange = request.Headers.Range is not null && (int)response.StatusCode is >= 400 and < 500;
            return refusesRange ? response : response.EnsureSuccessStatusCode(); // the whole file may come all the same
        }
        catch (Exception error) // a server can answer anything, and so does whatever reads it
        {
            response?.Dispose();
            client.Dispose();
            // Cancelling and running out of time raise the same exception, so the token is asked
            // first; StatusOf can then take what remains for a timeout.
            cancellation.ThrowIfCancellationRequested();
            throw new WebException(error.Message, error, StatusOf(error), response: null);
        }
    }

    private static WebExceptionStatus StatusOf(Exception error) => error switch
    {
        OperationCanceledException => WebExceptionStatus.Timeout,
        HttpRequestException { StatusCode: not null } => WebExceptionStatus.ProtocolError,
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => WebExceptionStatus.NameResolutionFailure,
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => WebExceptionStatus.ConnectFailure,
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => WebExceptionStatus.SecureChannelFailure,
        HttpRequestException { HttpRequestError: HttpRequestError.ResponseEnded } => WebExceptionStatus.ConnectionClosed,
        _ => WebExceptionStatus.UnknownError,
    };

    private Fingerprint ReadFingerprint()
    {
        HttpContentHeaders headers = _response.Content.Headers;
        string timeStamp = headers.NonValidated.TryGetValues("Last-Modified", out HeaderStringValues value) ? value.ToString() : "";
        string tag = _response.Headers.NonValidated.TryGetValues("ETag", out value) ? value.ToString() : "";
        // A part's Content-Length counts only the part: for "bytes 500-999/1000" it is 500, while
        // the file size needed for comparing is 1000.
        return new(Clean(timeStamp), (IsPartial ? headers.ContentRange?.Length : headers.ContentLength) ?? Unknown, Clean(tag));

        static string Clean(string text) => text.All(letter => letter is >= ' ' and <= '~') ? text : ""; // the file of the fingerprint can't hold others
    }
}
