using System.Security.Cryptography;
using System.Text;

namespace Client.Net.Reports;

/// <summary>Sends a report with a file to the people who look after the game. Blocks, so call it on a worker thread.</summary>
public sealed class HttpMultipartUploader : WorldSystem<HttpMultipartUploader>
{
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
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Warning($"the report isn't sent, since {path} can't be read: {error.Message}");
            return false;
        }
        string time = DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString();
        string signature = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"{time}-{game}-{ReportKey}")));
        using HttpResponseMessage response = MultipartFormPost.Post(url, "GameBugSubmit",
        [
            ("game", game),
            ("ts", time),
            ("hash", signature),
            ("desc", description),
            ("file", new FileParameter(file, "bugs.pck")),
        ]);
        return true;
    }
}
