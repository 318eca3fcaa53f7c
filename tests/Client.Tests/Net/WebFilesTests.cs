/*
 * Starts WebFiles on a free port over a temporary folder and asks it over HTTP, to check which
 * paths it serves and how it fills in the placeholders of a list.
 */
using System.Net;
using GameServer;

namespace Client.Tests.Net;

public sealed class WebFilesTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();
    private readonly HttpClient _client = new();

    public void Dispose()
    {
        _client.Dispose();
        _folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData("version.txt", HttpStatusCode.OK)]
    [InlineData("version.txt%00", HttpStatusCode.NotFound)]
    [InlineData("..%2Faccounts.json", HttpStatusCode.NotFound)]
    [InlineData("", HttpStatusCode.NotFound)]
    public async Task OnlyFilesOfTheFolderAreSent(string path, HttpStatusCode status)
    {
        string web = _folder.CreateSubdirectory("web").FullName;
        // This file really exists one level above the served folder, so the 404 for the encoded
        // ..%2F path means a refusal and not a missing file.
        File.WriteAllText(Path.Join(_folder.FullName, "accounts.json"), "{}");
        File.WriteAllText(Path.Join(web, "version.txt"), "1.0.0");
        int port = FreePort.Find();
        using WebFiles server = new(port, web);
        using HttpResponseMessage answer = await _client.GetAsync($"http://127.0.0.1:{port}/{path}");
        Assert.Equal(status, answer.StatusCode);
    }

    [Fact]
    public async Task ListsLeadBackToTheServerThatSendsThem()
    {
        // The placeholders must come back as the host and port that the client used for its
        // request.
        File.WriteAllText(Path.Join(_folder.FullName, "list.xml"), "http://{host}:{port}/version.txt");
        int port = FreePort.Find();
        using WebFiles server = new(port, _folder.FullName);
        Assert.Equal($"http://127.0.0.1:{port}/version.txt", await _client.GetStringAsync($"http://127.0.0.1:{port}/list.xml"));
    }
}
