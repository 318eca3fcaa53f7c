/*
 * Runs the UploadPhoto component against an HTTP server in the same process. The constructor
 * starts Serve on a background task, which notes each request in _requests and answers it with
 * _picture, and gives the script a note function that appends texture size and address to heard.
 * WaitFor runs frames until heard matches; only then does a test read _requests, since the server
 * fills it from another thread.
 */
using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Rendering.Textures;

namespace Client.Tests.Sdk;

public sealed class UploadPhotoTests : IDisposable
{
    private readonly PhoneStage _stage = new(new NotingApp());
    private readonly HttpListener _server;
    private readonly List<string> _requests = [];
    private readonly string _url;
    /// <summary>
    /// The size 6x5 tells a loaded picture from the 4x4 one that appears on failure.
    /// </summary>
    private byte[] _picture = new Texture2D(6, 5).EncodeToPng();

    public UploadPhotoTests()
    {
        _server = FreePort.Listen(out _url);
        _ = Task.Run(Serve);
        _stage.Run("""
            heard = ''
            photos = GameObject.GameObject('photos'):AddComponent('UploadPhoto')
            function note(texture, address) heard = heard .. texture.Width .. 'x' .. texture.Height .. ' ' .. tostring(address) .. ';' end
            """);
    }

    public void Dispose()
    {
        // Closing the listener makes the waiting GetContext throw, which ends Serve.
        _server.Close();
        _stage.Dispose();
    }

    [Fact]
    public void APhotoIsSentAndLoadedBackForTheScriptOnce()
    {
        _stage.Run($"photos:SetUploadAttr('{_url}up', '{_url}heads/', 90001, '100005', 1, note) photos:OnUploadPhotoOnIOS('the image')");
        WaitFor("6x5 nil;");
        Assert.Equal("GET heads/90001/100005_1.png ", _requests[1]);
        // Picks name and value of the multipart fields; Singleline lets the dot cross the line
        // breaks between a field's headers.
        Assert.Equal(["sid:90001", "rid:100005", "inumber:1", "imgfile:the image"],
            Regex.Matches(_requests[0], "; name=\"(.*?)\".*?\r\n\r\n(.*?)\r\n", RegexOptions.Singleline).Select(field => $"{field.Groups[1]}:{field.Groups[2]}"));
        _stage.Run($"photos:OnUploadPhoto('{_url}a')");
        _stage.Run($"photos:DownLoadPhoto('{_url}b', note)");
        WaitFor($"6x5 nil;6x5 {_url}b;"); // nobody waited for a
    }

    /// <summary>Other players' pictures come from anywhere.</summary>
    [Theory]
    [InlineData(4200, 1000)] // a few bytes that fill the memory
    [InlineData(0, 0)]
    public void ABadPictureLeavesTheSmallWhiteOne(int width, int height)
    {
        _picture = width > 0 ? new Texture2D(width, height, TextureFormat.RGB24).EncodeToPng() : "no picture"u8.ToArray();
        // The address "nowhere" fails without reaching the server, so it is reported first
        // although it was asked for second.
        _stage.Run($"photos:DownLoadPhoto('{_url}', note) photos:DownLoadPhoto('nowhere', note)");
        WaitFor($"4x4 nowhere;4x4 {_url};");
        Assert.Empty(_stage.Scripts.Errors);
    }

    [Fact]
    public void WithoutAnAddressTheScriptHearsOfItAllTheSame()
    {
        _stage.Run("""
            photos:DownLoadPhoto(nil, note)
            photos:SetUploadAttr(nil, nil, 1, nil, 1, note)
            photos:OnUploadPhotoOnIOS('the image')
            """);
        WaitFor("4x4 nil;4x4 nil;");
    }

    /// <summary>
    /// The whole text is compared, so a surplus callback before the awaited one makes the wait
    /// fail.
    /// </summary>
    private void WaitFor(string expected) => Eventually.True(() => _stage.Run("return heard", frames: 1) == expected, $"not {expected}");

    private void Serve()
    {
        try
        {
            while (true)
            {
                HttpListenerContext context = _server.GetContext();
                // Latin1 maps each byte to one character, so a body with any bytes can be compared
                // as text.
                string body = new StreamReader(context.Request.InputStream, Encoding.Latin1).ReadToEnd();
                _requests.Add($"{context.Request.HttpMethod} {context.Request.RawUrl![1..]} {body}");
                context.Response.Close(_picture, willBlock: true);
            }
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // The test is over.
        }
    }
}
