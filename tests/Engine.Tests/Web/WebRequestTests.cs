using System.Text;
using Engine.Assets;
using Engine.Web;

namespace Engine.Tests.Web;

public sealed class WebRequestTests : IDisposable
{
    private readonly LocalServer _server = new();

    public void Dispose() => _server.Dispose();

    [Fact]
    public void GetsAPageWhileTheMainThreadSpins()
    {
        WebRequest request = Finish(WebRequest.Get(_server.Address + "a b?time=12:30:00"));
        Assert.Equal(("", "GET /a%20b?time=12:30:00  \n"), (request.Error, request.Text));
    }

    [Fact]
    public void AnErrorStatusIsAnErrorAndKeepsItsPage()
    {
        WebRequest request = Finish(WebRequest.Get(_server.Address + "missing"));
        Assert.Equal("404 Not Found", request.Error);
        Assert.StartsWith("GET /missing", request.Text);
    }

    [Fact]
    public void ADamagedAnswerIsAnError() => Assert.True(Finish(WebRequest.Get(_server.Address + "damaged")).HasFailed);

    [Fact]
    public void ASmallAnswerThatUnpacksToAGigabyteIsAnError()
        => Assert.Equal("the answer is too large", Finish(WebRequest.Get(_server.Address + "unfolding")).Error);

    [Fact]
    public void AServerThatFallsSilentIsAnError()
    {
        TimeSpan usual = TransferWatch.LongestSilence;
        TransferWatch.LongestSilence = TimeSpan.FromSeconds(0.3);
        try
        {
            Assert.Equal("the server doesn't answer any more", Finish(WebRequest.Get(_server.Address + "silent")).Error);
        }
        finally
        {
            TransferWatch.LongestSilence = usual;
        }
    }

    [Fact]
    public void AServerThatIsntThereIsAnError()
    {
        _server.Dispose();
        Assert.True(Finish(WebRequest.Get(_server.Address)).HasFailed);
    }

    [Theory]
    [InlineData(null, "application/x-www-form-urlencoded")]
    [InlineData("application/json", "application/json")]
    public void PostsRawBytesWithTheTypeOfAFormUnlessToldOtherwise(string? type, string expected)
    {
        byte[] body = [0, 255, 128, 10];
        KeyValuePair<string, string>[] headers = [new("X-Mark", "7"), .. type is null ? [] : new[] { new KeyValuePair<string, string>("Content-Type", type) }];
        WebRequest request = Finish(WebRequest.Post(_server.Address, body, headers));
        Assert.Equal([.. Encoding.ASCII.GetBytes($"POST / {expected} 7\n"), .. body], request.Bytes);
    }

    [Fact]
    public void AFormOfTextsIsUrlEncodedInItsOrder()
    {
        WebRequest request = Finish(WebRequest.Post(_server.Address, new WebForm().AddText("b", "1 & 2").AddText("a", "名")));
        Assert.Equal("POST / application/x-www-form-urlencoded \nb=1+%26+2&a=%E5%90%8D", request.Text);
    }

    [Fact]
    public void OneFileMakesTheFormMultipart()
    {
        byte[] picture = [0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10, 1];
        WebForm form = new WebForm().AddText("Name", "uploadfile").AddFile("post", picture).AddFile("other", [1]).AddFile("x\"\r\nEvil: 1", [2]);
        string sent = Encoding.Latin1.GetString(Finish(WebRequest.Post(_server.Address, form)).Bytes);
        Assert.StartsWith("POST / multipart/form-data; boundary=", sent);
        Assert.Contains("name=\"Name\"\r\n\r\nuploadfile\r\n", sent);
        Assert.Contains("name=\"post\"; filename=\"post.png\"\r\nContent-Type: image/png\r\n\r\n" + Encoding.Latin1.GetString(picture) + "\r\n--", sent);
        Assert.Contains("name=\"other\"; filename=\"other.dat\"\r\nContent-Type: application/octet-stream\r\n\r\n\u0001\r\n", sent);
        Assert.DoesNotContain("\r\nEvil", sent);
    }

    [Fact]
    public void ReadsLocalFilesByTheirUnescapedPath()
    {
        string path = Path.Combine(AppPaths.PersistentData, "100% #1 名.txt");
        File.WriteAllText(path, "内容", new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        Assert.Equal("内容", Finish(WebRequest.Get("file://" + path)).Text);
        Assert.True(Finish(WebRequest.Get("file://" + path + "x")).HasFailed);
    }

    [Theory, InlineData(""), InlineData("ftp://a/b"), InlineData("a/b"), InlineData("http://")]
    public void WhatIsNoWebAddressIsRefusedAtOnce(string url) => Assert.Throws<ArgumentException>(() => WebRequest.Get(url));

    private static WebRequest Finish(WebRequest request)
    {
        Eventually.True(() => request.IsDone);
        return request;
    }
}
