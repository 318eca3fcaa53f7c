using System.Net;
using GameServer;

namespace Client.Tests.Net;

public sealed class WebFilesTests
{
    [Theory]
    [InlineData("version.txt", HttpStatusCode.OK)]
    [InlineData("version.txt%00", HttpStatusCode.NotFound)]
    [InlineData("..%2Faccounts.json", HttpStatusCode.NotFound)]
    [InlineData("", HttpStatusCode.NotFound)]
    public async Task OnlyFilesOfTheFolderAreSent(string path, HttpStatusCode status)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        string web = folder.CreateSubdirectory("web").FullName;
        File.WriteAllText(Path.Join(folder.FullName, "accounts.json"), "{}");
        File.WriteAllText(Path.Join(web, "version.txt"), "1.0.0");
        int port = FreePort.Find();
        using (new WebFiles(port, web))
        {
            using HttpClient client = new();
            using HttpResponseMessage answer = await client.GetAsync($"http://127.0.0.1:{port}/{path}");
            Assert.Equal(status, answer.StatusCode);
        }
        folder.Delete(recursive: true);
    }
}
