/*
 * Tests of VoxmChat, the voice messages and rooms that scripts use, run in Lua on a PhoneStage.
 * The Lua function note serves as callback and appends its arguments to the global heard. Results
 * of uploads, downloads and speech requests come in later frames, so tests let the stage run some
 * frames before they read heard.
 */
using Client.Chat.Voice;
using Client.Settings;
using Client.Tests.Sdk;
using Engine.Device;

namespace Client.Tests.Chat.Voice;

public sealed class VoxmChatTests : IDisposable
{
    private readonly PhoneStage _stage = new(new NotingApp());
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public VoxmChatTests()
    {
        ClientHost.Instance.AssetsPath = _folder;
        // In note, select('#', ...) also counts nils at the end, and the extra brackets cut select
        // to one value. An empty string leaves only its space, as in "false x ;".
        _stage.Run($$"""
            folder = '{{_folder}}/'
            heard = ''
            voice = VoxmChat.get_Instance()
            function note(...)
                local values = {}
                for i = 1, select('#', ...) do values[i] = tostring((select(i, ...))) end
                heard = heard .. table.concat(values, ' ') .. ';'
            end
            """);
    }

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void AMessageIsUploadedAndPlayedByOthers()
    {
        using (FileMicrophone microphone = new(0.5f))
        {
            // InitWithOpenID is called twice to show that repeating it does no harm to what
            // follows.
            _stage.Run("voice:InitWithOpenID('me') voice:InitWithOpenID('me') voice:StartRecording(folder .. 'said')");
            FileMicrophone.Hear();
            // The path is returned at once, while the callback brings the id of the upload, kept
            // in the Lua global said for the download below.
            Assert.Equal(_folder + "/said", _stage.Run("return voice:StopRecording(function(ok, path, id) note(ok, path) said = id end)"));
        }
        _stage.Run("", frames: 1);
        Assert.Equal($"true {_folder}/said;", _stage.Run("return heard"));
        _stage.Run("heard = '' voice:PlayDownloadFile(said, folder .. 'heard', note)", frames: 500);
        Assert.Equal($"true {_folder}/heard;", _stage.Run("return heard"));
        Assert.Equal(File.ReadAllBytes(Path.Join(_folder, "said")), File.ReadAllBytes(Path.Join(_folder, "heard")));
        Assert.Empty(_stage.Scripts.Errors);
    }

    [Fact]
    public void TheMicrophoneServesOneAtATime()
    {
        using FileMicrophone microphone = new(0.5f);
        // While voice records, speech cannot start; destroying voice's object frees the
        // microphone, and the same call then succeeds.
        _stage.Run("speech = GameObject.GameObject('speech'):AddComponent('SpeechChat') voice:InitWithOpenID('me') voice:StartRecording(folder .. 'said')");
        const string Try = "return speech:StartRecording('', false, 5, 8000)";
        Assert.Equal("false", _stage.Run(Try));
        _stage.Run("voice.GameObject:DestroyNow()");
        Assert.Equal("true", _stage.Run(Try));
    }

    /// <summary>An id from another player may be anything.</summary>
    [Theory, InlineData("../secret"), InlineData("00000000000000000000000000000000"), InlineData("")]
    public void AFailedDownloadIsToldAtOnceAndOnlyOnce(string id)
    {
        // The file exists so that an id wrongly read as a path could find something. Its single
        // byte is also no playable message, which the last step uses.
        File.WriteAllBytes(Path.Join(_folder, "secret"), [1]);
        // Two frames pass although one answer is expected, so a second call would show up in
        // heard.
        _stage.Run($"voice:InitWithOpenID('me') voice:PlayDownloadFile('{id}', folder .. 'heard', note)", frames: 2);
        Assert.Equal($"false {_folder}/heard;", _stage.Run("return heard"));
        Assert.False(File.Exists(Path.Join(_folder, "heard")));
        _stage.Run("heard = '' voice:PlayRecordeFile(folder .. 'secret', note)", frames: 2);
        Assert.Equal($"false {_folder}/secret;", _stage.Run("return heard"));
    }

    [Fact]
    public void EachFunctionHearsOfOneEvent()
    {
        // A registered function is used up by its first event: joining 'a' reports to the join
        // function, so joining 'b' adds nothing. The first SpeechToText callback makes a new
        // request while it runs, and that one must be answered too, which makes three answers.
        _stage.Run("""
            voice:InitWithOpenID('me')
            voice:RegisterJoinRoomCB(note) voice:RegisterQuitRoomCB(note) voice:RegisterRoleChangeCB(note)
            voice:JoinTeamRoom('a', 1000) voice:JoinNationalRoom('b', 1, 1000) voice:ChangeRole(2, 'b') voice:QuitRoom('a', 1000)
            voice:SpeechToText('x', function(...) note(1, ...) voice:SpeechToText('x', note) end) voice:SpeechToText('x', note)
            """, frames: 1);
        Assert.Equal("true a 1;30 b 1 2;true a 1;1 false x ;false x ;false x ;", _stage.Run("return heard"));
        Assert.Empty(_stage.Scripts.Errors);
    }

    [Fact]
    public void BeforeTheStartAndOnADesktopNothingIsRecorded()
    {
        // The parts join to "0false": 0 from SetMode, an empty path from StopRecording, false from
        // MicEnable, and an empty heard. A nil path would make the Lua concatenation fail.
        const string Try = """
            voice:StartRecording(folder .. 'said')
            return voice:SetMode(1) .. voice:StopRecording(note) .. tostring(voice:MicEnable()) .. heard
            """;
        Assert.Equal("0false", _stage.Run(Try));
        DeviceInfo.Platform = PlatformKind.WindowsPlayer;
        Assert.Equal("0false", _stage.Run("voice:InitWithOpenID('me') " + Try, frames: 2));
        Assert.Same(VoxmChat.Instance, Assert.Single(GameObject.FindAll<VoxmChat>()));
    }
}
