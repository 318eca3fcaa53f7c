/*
 * Tests of the SpeechChat component, mostly driven from Lua as game scripts would use it. The
 * constructor creates the component and registers callbacks that append to the Lua global heard,
 * which tests read back as text. Recording tests take their sound from a FileMicrophone; playback
 * tests put a compressed tone in the Lua global message. Played sound is judged by the samples of
 * the audio source's clip.
 */
using Client.Chat.Voice;
using Client.Tests.Lua;
using Engine.Audio;
using Engine.Device;

namespace Client.Tests.Chat.Voice;

public sealed class SpeechChatTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    /// <summary>
    /// The log tells a nil message from an empty one, which would show as 0, and counts the
    /// arguments of a cancel, so "cancel 0" means that it was called with none.
    /// </summary>
    public SpeechChatTests() => _host.Run($$"""
        folder = '{{_folder}}/'
        heard = ''
        speech = GameObject.GameObject('speech'):AddComponent('SpeechChat')
        speech:SetLuaCallback({
            onSpeechStop = function(message, length) heard = heard .. 'stop ' .. (message and #message:get_string() or 'nil') .. ' ' .. length .. ';' end,
            onSpeechCancel = function(...) heard = heard .. 'cancel ' .. select('#', ...) .. ';' end,
        })
        """);

    public void Dispose()
    {
        // The platform is static and one test changes it, so it is set back for the tests that
        // follow.
        DeviceInfo.Platform = PlatformKind.WindowsPlayer;
        _world.Dispose();
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void WhatIsSaidIsHeard()
    {
        using (FileMicrophone microphone = new(0.5f))
        {
            // The second start comes while the first recording runs and still answers true.
            Assert.Equal("true true", _host.Run($"return tostring(speech:StartRecording('', false, 5, {FileMicrophone.Frequency})) .. ' ' .. tostring(speech:StartRecording('', false, 0, 0))"));
            FileMicrophone.Hear();
            // The volume goes up to about 100, so a tone of 0.5 reads near 50.
            Assert.InRange(double.Parse(_host.Run("return speech:GetVolume('')")!), 45, 55);
            // The callback has already run when StopRecording returns, and its length is the
            // number of bytes in the message.
            Assert.Equal("true", _host.Run("message = speech:StopRecording('', 0, 1, 0) return heard == 'stop ' .. #message:get_string() .. ' ' .. #message:get_string() .. ';'"));
        }
        // PlayAudio returns seconds. Hear waited for at least 4410 samples, which at 44100 a
        // second is 0.1.
        Assert.Equal("true", _host.Run($"return speech:PlayAudio(message, {FileMicrophone.Frequency}, 1) >= 0.1"));
        Assert.InRange(LoudestPlayed(), 0.45f, 0.55f);
        Assert.Empty(_host.Errors);
    }

    [Fact]
    public void LookingForMicrophonesNeverEndsARecording()
    {
        using FileMicrophone microphone = new(0.5f);
        Microphone.Start("", isLooping: false, 5, FileMicrophone.Frequency);
        // Devices are listed many times during one recording; the read position afterwards shows
        // that it is still running.
        for (int i = 0; i < 300; i++)
            Assert.NotEmpty(Microphone.Devices);
        FileMicrophone.Hear();
        Assert.True(Microphone.ReadPosition() > 0);
    }

    [Fact]
    public void WithoutAMicrophoneEachStartTriesAnew()
    {
        // No recording could start, so stopping gives nil and calls no callback.
        Assert.Equal("falsefalsenil", _host.Run("""
            return tostring(speech:StartRecording('', false, 0, 8000)) .. tostring(speech:StartRecording('', false, 0, 8000))
                .. tostring(speech:StopRecording('', 0, 1, 0))
            """));
        Assert.Equal("", _host.Run("return heard"));
        DeviceInfo.Platform = PlatformKind.WindowsEditor; // where recording is only pretended
        // A second argument of -1 cancels, while 0 stops normally; the pretended recording then
        // has no message and length 0.
        Assert.Equal("cancel 0;stop nil 0;", _host.Run("""
            speech:StartRecording('', false, 5, 8000) speech:StopRecording('', -1, 1, 0)
            speech:StartRecording('', false, 5, 8000) speech:StopRecording('', 0, 1, 0)
            return heard
            """));
    }

    [Theory]
    [InlineData("message:sub(1, -2), 8000, 1")]
    [InlineData("'\\255' .. message:sub(2), 8000, 1")]
    [InlineData("message, 0, 1")]
    [InlineData("message, 2000000000, 1")]
    [InlineData("message, 8000, 2")]
    [InlineData("'', 8000, 1")]
    [InlineData("nil, 8000, 1")]
    public void ABadMessageOnlyEndsTheOneBefore(string arguments)
    {
        // A good message plays first: 8000 samples at 8000 a second last 1 second. Each bad call
        // must return -1 and also silence that sound. The rows cut off the last byte, change the
        // first one, or pass a frequency, third argument or message that is refused.
        SetMessage(Tone(8000, 0.5f));
        Assert.Equal("1", _host.Run("return speech:PlayAudio(message, 8000, 1)"));
        Assert.True(GameObject.FindAny<AudioSource>()!.IsPlaying);
        Assert.Equal("-1", _host.Run($"return speech:PlayAudio({arguments})"));
        Assert.False(GameObject.FindAny<AudioSource>()!.IsPlaying);
    }

    [Theory, InlineData(0.3f, 0.6f), InlineData(0.7f, 1f)]
    public void ScriptsMakeMessagesLouder(float said, float heard)
    {
        SetMessage(Tone(8000, said));
        // The global RaiseAudio must exist before PlayAudio is called. Its 2 doubles 0.3 to 0.6,
        // while 0.7 would give 1.4 and ends at 1.
        _host.Run("function RaiseAudio() return 2, 1, -1 end speech:PlayAudio(message, 8000, 1)");
        Assert.Equal(heard, LoudestPlayed(), 0.03f);
    }

    [Fact]
    public void MessagesAreKeptInFiles()
    {
        // Writing creates missing folders and keeps the zero byte. EmptyFolder deletes the files
        // directly in the folder but leaves those in its subfolders, and answers false when the
        // folder is missing.
        Assert.Equal("true a\0b true nil false false", _host.Run("""
            local written = SpeechChat.WriteFile('a\0b', folder .. 'new/inner/file') and SpeechChat.WriteFile('x', folder .. 'new/file')
            local read = SpeechChat.ReadFile(folder .. 'new/inner/file'):get_string()
            return table.concat({ tostring(written), read, tostring(SpeechChat.EmptyFolder(folder .. 'new')), tostring(SpeechChat.ReadFile(folder .. 'new/file')),
                tostring(SpeechChat.EmptyFolder(folder .. 'none')), tostring(SpeechChat.WriteFile(nil, folder .. 'x')) }, ' ')
            """));
        Assert.True(File.Exists(Path.Join(_folder, "new/inner/file")));
    }

    [Theory]
    [InlineData(44 + 400, 1, "0.025")]
    [InlineData(401, 0, "0.025")]
    [InlineData(45, 1, null)]
    [InlineData(44, 1, null)]
    [InlineData(0, 0, null)]
    public void ASoundFileBecomesAMessage(int size, int header, string? length)
    {
        // With header 1 the first 44 bytes are skipped: 444 - 44 = 400 bytes are 200 samples of 16
        // bits, or 0.025 seconds at 8000. An odd last byte is dropped, so 401 bytes give the same
        // length, and 45 bytes with a header leave no whole sample and give nil.
        File.WriteAllBytes(Path.Join(_folder, "sound"), new byte[size]);
        Assert.Equal(length ?? "nil", _host.Run($"""
            local message = SpeechChat.ReadSoundData(folder .. 'sound', {header})
            return message and string.format('%.3f', speech:PlayAudio(message, 8000, 1))
            """));
        // A missing file gives nil, and so do the opus functions, even for a sound file that can
        // be read.
        Assert.Equal("nilnilnil", _host.Run($"""
            return tostring(SpeechChat.ReadSoundData(folder .. 'none', 1)) .. tostring(SpeechChat.opus_ReadSoundData(folder .. 'sound', {header}, 1))
                .. tostring(AudioCode.opus_Compress_PCM('ab', 1, 1))
            """));
    }

    [Fact]
    public void ThereIsOnlyOne()
    {
        _host.Run("GameObject.GameObject('second'):AddComponent('SpeechChat')");
        // Adding a second component logs one error and leaves a single instance.
        Assert.Contains("found 2 SpeechChat instances", Assert.Single(_host.Errors));
        Assert.Single(GameObject.FindAll<SpeechChat>());
    }

    /// <summary>
    /// Steps of 0.1 radian come so close to the peak of the sine that the highest sample
    /// practically equals the loudness.
    /// </summary>
    private static float[] Tone(int count, float loudness)
        => [.. Enumerable.Range(0, count).Select(i => loudness * MathF.Sin(i * 0.1f))];

    private void SetMessage(float[] samples)
    {
        // The compressed bytes reach Lua through a file and stay in the global message for the
        // scripts that follow.
        File.WriteAllBytes(Path.Join(_folder, "message"), AudioCode.Compress(samples)!);
        _host.Run("message = SpeechChat.ReadFile(folder .. 'message'):get_string()");
    }

    private static float LoudestPlayed()
    {
        AudioClip clip = GameObject.FindAny<AudioSource>()!.Clip!;
        float[] samples = new float[clip.FrameCount];
        clip.GetSamples(samples);
        // This is the highest positive sample of the whole clip, however much of it has been
        // played.
        return samples.Max();
    }
}
