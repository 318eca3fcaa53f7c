using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;

namespace Client.Net;

/// <summary>Sends a report with a file to the people who look after the game. Blocks, so call it on a worker thread.</summary>
public sealed class HttpMultipartUploader
{
    private const string UserAgent = "GameBugSubmit";
    private const string FileName = "bugs.pck";

    private static readonly HttpClient Client = new();

    private HttpMultipartUploader() { }

    public static HttpMultipartUploader Instance { get; } = new();

    /// <summary>Shared with the report server, which refuses reports that weren't signed with it.</summary>
    public string ReportKey { get; set; } = "";

    /// <returns>False when the file can't be read.</returns>
    /// <exception cref="HttpRequestException">The server can't be reached or refuses the report.</exception>
    public bool UploadBugReport(string game, string url, string path, string description)
    {
        byte[] file;
        try
        {
            file = File.ReadAllBytes(path);
        }
        catch (IOException)
        {
            return false;
        }
        string time = DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString();
        string signature = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"{time}-{game}-{ReportKey}")));
        using MultipartFormDataContent form = new($"----------{Guid.NewGuid():N}")
        {
            Field("game", game),
            Field("ts", time),
            Field("hash", signature),
            Field("desc", description),
            FileField(file),
        };
        using HttpRequestMessage request = new(HttpMethod.Post, url) { Content = form };
        request.Headers.UserAgent.Add(new ProductInfoHeaderValue(new ProductHeaderValue(UserAgent)));
        using HttpResponseMessage response = Client.Send(request);
        response.EnsureSuccessStatusCode();
        return true;
    }

    private static ByteArrayContent Field(string name, string? text)
    {
        ByteArrayContent content = new(Encoding.UTF8.GetBytes(text ?? ""));
        content.Headers.ContentDisposition = new("form-data") { Name = $"\"{name}\"" };
        return content;
    }

    private static ByteArrayContent FileField(byte[] file)
    {
        ByteArrayContent content = new(file);
        content.Headers.ContentDisposition = new("form-data") { Name = "\"file\"", FileName = $"\"{FileName}\"" };
        content.Headers.ContentType = new("application/octet-stream");
        return content;
    }
}
