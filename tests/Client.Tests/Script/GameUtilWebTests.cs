/*
 * Tests the GameUtil functions that post, download and save screenshots, mostly against a local
 * server that sends a description of the request back as its answer. The Lua function done joins
 * the arguments it receives with | into the global got. RunUntilDone clears got, starts a call,
 * runs frames until done has set it and returns the text. The scaling test needs no script and
 * calls the C# method directly.
 */
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Engine.Assets;
using Engine.Rendering.Textures;
using Engine.Tests.Web;

namespace Client.Tests.Script;

public sealed class GameUtilWebTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();
    private readonly LocalServer _server = new();

    public GameUtilWebTests()
    {
        SleepingEntry.Add();
        GameUtil.Register(_host.L);
        // select('#', ...) counts nil arguments too, so none is lost from the joined text. Byte
        // 255 isn't valid UTF-8 and is therefore written out as <255> before the text goes back to
        // C#.
        _host.Run($$"""
            server, folder = '{{_server.Address}}', '{{AppPaths.PersistentData}}/'
            function done(...)
                got = {}
                for i = 1, select('#', ...) do
                    local value = select(i, ...)
                    got[i] = type(value) == 'userdata' and value:get_string():gsub('\255', '<255>') or tostring(value)
                end
                got = table.concat(got, '|')
            end
            """);
    }

    public void Dispose()
    {
        _server.Dispose();
        _host.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// The server answers with method, path, content type and X-Mark, then a line feed and the
    /// body. A missing value leaves just its space, hence the two spaces after /roles. The 5 given
    /// in place of a header table is ignored.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.httpPost(server, 'tag', 'a\\0b\\255', done, { ['X-Mark'] = 7 })",
        "true|SERVER|tag|POST / application/x-www-form-urlencoded 7\na\0b<255>")]
    [InlineData("GameUtil.httpPost(server, 'tag', 'a', done, 5)", "true|SERVER|tag|POST / application/x-www-form-urlencoded \na")]
    [InlineData("GameUtil.httpPostForm(server, 'tag', { name = 'x y' }, done)", "true|SERVER|tag|POST / application/x-www-form-urlencoded \nname=x+y")]
    [InlineData("GameUtil.RoleListPost(server .. 'roles', done)", "true|GET /roles  \n")]
    [InlineData("GameUtil.RoleListPost(server .. 'missing', done)", "false|404 Not Found")]
    public void TheAnswerReachesTheScriptFunction(string call, string expected)
        => Assert.Equal(expected.Replace("SERVER", _server.Address), RunUntilDone(call));

    /// <summary>
    /// Lua turns the escapes into real control characters. Such a value would end the header line
    /// early, so httpPost must refuse it by returning false.
    /// </summary>
    [Theory, InlineData(@"7\r\nX-Other: 8"), InlineData(@"7\nX-Other: 8"), InlineData(@"7\0")]
    public void AHeaderIsOneLine(string value)
        => Assert.Equal("false", _host.Run($"return GameUtil.httpPost(server, 'tag', 'a', done, {{ ['X-Mark'] = '{value}' }})"));

    [Fact]
    public void ADownloadIsSavedWholeOrReportedAsFailed()
    {
        Assert.Equal($"true|{_server.Address}a|{AppPaths.PersistentData}/page|GET /a  \n", RunUntilDone("GameUtil.downLoadUrl(server .. 'a', folder .. 'page', done)"));
        Assert.Equal("GET /a  \n", File.ReadAllText(Path.Combine(AppPaths.PersistentData, "page")));
        // /dev/null is no directory, so saving fails although the server answers. The system's
        // error text follows the path, so only the start is compared.
        Assert.StartsWith($"false|{_server.Address}a|/dev/null/page|", RunUntilDone("GameUtil.downLoadUrl(server .. 'a', '/dev/null/page', done)"));
        Assert.StartsWith("false|", RunUntilDone("GameUtil.downLoadUrl(server .. 'missing', folder .. 'page', done)"));
        // The failed download must leave the file from the first one as it was.
        Assert.Equal("GET /a  \n", File.ReadAllText(Path.Combine(AppPaths.PersistentData, "page")));
    }

    [Fact]
    public void AScreenShotIsShrunkToTheLongestSide()
    {
        string file = Path.Combine(AppPaths.PersistentData, "shot.png");
        // The longest side shrinks from 400 to 100, a quarter, so the height goes from 200 to 50.
        Assert.Equal($"true|{file}", RunUntilDone("GameUtil.ScreenShot(0, 0, 400, 200, 100, folder .. 'shot.png', done)"));
        Texture2D picture = Texture2D.FromImage(File.ReadAllBytes(file))!;
        Assert.Equal((100, 50), (picture.Width, picture.Height));
        Assert.Equal("false", _host.Run("return pcall(GameUtil.ScreenShot, 10, 0, 10, 10, 0, folder .. 'shot.png', done)"));
    }

    [Fact]
    public void MixingPixelsKeepsTheFirstAndWeighsTheNeighbours()
    {
        Texture2D source = new(2, 1, mipmaps: false);
        source.SetPixels([new(0, 0, 0, 255), new(200, 100, 50, 255)]);
        Texture2D scaled = GameUtil.ScaleTextureBilinear(source, 2f);
        // Pixel x samples the source at x / 2. At 0.5 both neighbours count half, giving 100, 50,
        // 25; at 1.5 there is no right neighbour, so the last pixel is repeated.
        Assert.Equal([new(0, 0, 0, 255), new(100, 50, 25, 255), new(200, 100, 50, 255), new(200, 100, 50, 255)], scaled.GetPixels()[..4]);
    }

    /// <summary>
    /// In the httpPostForm row the callback is wrong as well, so the form's items have to be
    /// checked before it.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.httpPost(server, {}, '', done)", "HttpPost:#1 #2 must be a string")]
    [InlineData("GameUtil.httpPostForm(server, 'tag', { a = true }, 5)", "HttpPost: #3 param's item must be ByteArray or string")]
    [InlineData("GameUtil.downLoadUrl(server, 'path', 5)", "downLoadUrl: #3 param must be function")]
    public void WrongArgumentsRaiseLuaErrors(string call, string message)
        => Assert.Contains(message, _host.Run($"local ok, text = pcall(function() {call} end) return text"));

    private string? RunUntilDone(string call)
    {
        // Clearing got keeps the answer of an earlier call from being taken for this one; the call
        // itself must return true, meaning that it was started.
        Assert.Equal("true", _host.Run($"got = nil return {call}"));
        Eventually.True(() =>
        {
            _world.RunFrame(0.01f);
            return _host.Run("return got") != "nil";
        });
        Assert.Empty(_host.Errors);
        return _host.Run("return got");
    }
}
