using System.Net;
using System.Text;

namespace Engine.Web;

/// <summary>A request to a web server, or for a local file, that runs beside the game. Making one starts it.</summary>
/// <remarks>A routine can wait for it. It also ends while the main thread only asks <see cref="IsDone"/> again and again.</remarks>
public sealed class WebRequest : IOperation, IDisposable
{
    internal const string FormType = "application/x-www-form-urlencoded";

    private const string FileScheme = "file://";

    /// <summary>Bytes, unpacked. A small answer can unpack to thousands of times its size.</summary>
    private const int LargestAnswer = 128 << 20;

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(2), // a server that has moved is found again
        UseCookies = false,
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    private readonly CancellationTokenSource _cancellation = new();
    private volatile WebAnswer? _answer;
    private volatile bool _isGivenUp;

    /// <remarks>Away from the main thread, which may be waiting without running frames.</remarks>
    private WebRequest(Func<WebRequest, Task<WebAnswer>> transfer) => Task.Run(() => RunAsync(transfer));

    public bool IsDone => _answer is not null;

    /// <summary>What went wrong, also when the server answered with an error; empty when all is well or not over yet.</summary>
    public string Error => _answer?.Error ?? "";

    public bool HasFailed => Error.Length > 0;

    public byte[] Bytes => _answer?.Bytes ?? [];

    public string Text
    {
        get
        {
            if (_answer is not { } answer)
                return "";
            using StreamReader reader = new(new MemoryStream(answer.Bytes), answer.TextEncoding); // leaves out a byte order mark
            return reader.ReadToEnd();
        }
    }

    /// <param name="url">An http or https address, or "file://" and a local path just as the system writes it.</param>
    /// <exception cref="ArgumentException">That is no such address.</exception>
    public static WebRequest Get(string url)
    {
        ArgumentNullException.ThrowIfNull(url); // scripts pass what they have
        if (url.StartsWith(FileScheme, StringComparison.OrdinalIgnoreCase))
            return new(request => request.ReadFileAsync(url[FileScheme.Length..]));
        return Send(url, HttpMethod.Get, null, null);
    }

    /// <summary>Fetches something whose size and time are known to be small.</summary>
    /// <param name="url">An http or https address.</param>
    /// <param name="longest">For everything, from now to the last byte.</param>
    /// <param name="largest">Bytes, unpacked.</param>
    /// <exception cref="ArgumentException">The address can't be used.</exception>
    [NotForScripts]
    public static WebRequest Get(string url, TimeSpan longest, int largest)
    {
        WebRequest request = Send(url, HttpMethod.Get, null, null, largest);
        request._cancellation.CancelAfter(longest);
        return request;
    }

    /// <summary>Sends a body as it is.</summary>
    /// <param name="url">An http or https address.</param>
    /// <param name="headers">Headers to add, which may name another type than that of a form.</param>
    /// <exception cref="ArgumentException">The address or a header can't be sent.</exception>
    public static WebRequest Post(string url, byte[] body, IEnumerable<KeyValuePair<string, string>>? headers = null)
        => Send(url, HttpMethod.Post, body, headers);

    /// <exception cref="ArgumentException">The address can't be used.</exception>
    public static WebRequest Post(string url, WebForm form)
        => Send(url, HttpMethod.Post, form.ToBytes(), [new("Content-Type", form.ContentType)]);

    /// <summary>Gives up what is still under way.</summary>
    public void Dispose()
    {
        _isGivenUp = true;
        _cancellation.Cancel();
    }

    private static WebRequest Send(
        string url, HttpMethod method, byte[]? body, IEnumerable<KeyValuePair<string, string>>? headers, int largestAnswer = LargestAnswer)
    {
        if (!WebAddress.TryParse(url, out Uri? address))
            throw new ArgumentException($"\"{url}\" is no web address", nameof(url));
        HttpRequestMessage message = new(method, address) { Content = body is null ? null : new UploadContent(body) };
        foreach ((string name, string value) in headers ?? [])
            AddHeader(message, name, value);
        if (message.Content is { } content && !content.Headers.Contains("Content-Type"))
            content.Headers.TryAddWithoutValidation("Content-Type", FormType);
        return new(request =>
        {
            WebAddress.CheckServer(address);
            return request.TransferAsync(message, largestAnswer);
        });
    }

    private static void AddHeader(HttpRequestMessage message, string name, string value)
    {
        if (value.AsSpan().ContainsAny('\r', '\n', '\0') // which would begin another header
            || !message.Headers.TryAddWithoutValidation(name, value)
                && message.Content?.Headers.TryAddWithoutValidation(name, value) is not true)
            throw new ArgumentException($"the header \"{name}\" can't be sent");
    }

    private async Task RunAsync(Func<WebRequest, Task<WebAnswer>> transfer)
    {
        try
        {
            _answer = await transfer(this);
        }
        catch (OperationCanceledException)
        {
            _answer = WebAnswer.Failure(_isGivenUp ? "cancelled" : "the server doesn't answer any more");
        }
        catch (Exception error) // whatever it is: somebody waits for the end, and a server may send any nonsense
        {
            _answer = WebAnswer.Failure(error.Message);
        }
    }

    private async Task<WebAnswer> TransferAsync(HttpRequestMessage message, int largestAnswer)
    {
        using CancellationTokenSource patience = CancellationTokenSource.CreateLinkedTokenSource(_cancellation.Token);
        TransferWatch watch = new();
        long sent = 0;
        void NoteLife(long received) => patience.CancelAfter(watch.FindLimit(sent + received));
        NoteLife(0);
        if (message.Content is UploadContent upload)
        {
            upload.Progressed += bytes =>
            {
                sent += bytes;
                NoteLife(0);
            };
        }
        CancellationToken cancellation = patience.Token;
        using (message)
        {
            using HttpResponseMessage response = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancellation);
            await using Stream source = await response.Content.ReadAsStreamAsync(cancellation);
            byte[] body = await ReadAsync(source, largestAnswer, cancellation, NoteLife);
            string error = response.IsSuccessStatusCode ? "" : $"{(int)response.StatusCode} {response.ReasonPhrase}";
            return new(error, body, FindEncoding(response.Content.Headers.ContentType?.CharSet));
        }
    }

    private async Task<WebAnswer> ReadFileAsync(string path)
    {
        if (OperatingSystem.IsWindows())
            path = path.TrimStart('/');
        await using FileStream source = File.OpenRead(path); // which may be a device without end
        return new("", await ReadAsync(source, LargestAnswer, _cancellation.Token), Encoding.UTF8);
    }

    private static async Task<byte[]> ReadAsync(Stream source, int largest, CancellationToken cancellation, Action<long>? noteArrived = null)
    {
        using MemoryStream body = new();
        byte[] block = new byte[64 * 1024];
        for (int count; (count = await source.ReadAsync(block, cancellation)) > 0;)
        {
            if (body.Length + count > largest)
                throw new InvalidDataException("the answer is too large");
            body.Write(block, 0, count);
            noteArrived?.Invoke(body.Length);
        }
        return body.ToArray();
    }

    private static Encoding FindEncoding(string? name)
    {
        try
        {
            name = name?.Trim('"');
            return name is null ? Encoding.UTF8 : CodePagesEncodingProvider.Instance.GetEncoding(name) ?? Encoding.GetEncoding(name);
        }
        catch (ArgumentException) // a name that this system doesn't know: most texts are UTF-8 whatever they say
        {
            return Encoding.UTF8;
        }
    }
}
