/*
 * Drives the sound system from Lua and checks who may play on a channel, what the end callback
 * reports, and how players and clips are reused. The constructor loads every clip once on channels
 * of their own, so that later tests start from known clips and an unused "skill" channel. Scripts
 * append to the global "heard", which the tests compare after running frames. A frame lasts 0.02 s
 * here, as the fades in the volume test show.
 */
using Client.Script;
using Client.Sounds;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Tests.Res;
using Engine.Audio;

namespace Client.Tests.Sounds;

public sealed class SoundTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly ScriptHost _host = new();

    public SoundTests()
    {
        foreach (string name in (string[])["a", "b", "c"])
            _world.Write($"{name}.wav.qvrext", $"{name}.wav", OneSecond());
        // The loading of this one fails, yet its end callback still comes, so the wait below can
        // count to 4.
        _world.Write("broken.wav.qvrext", "broken.wav", "no sound");
        SleepingEntry.Add();
        GameUtil.Register(_host.L);
        // In play, the dots stand before other arguments, so Lua passes on just the first extra
        // value, the fade-in. A refused request is heard as "no" and the name, an ended sound as
        // the name with true if it played out and false if it was cut off.
        _host.Run("""
            heard = ""
            function request(name, priority, channel) return GameUtil.RequestSound(name .. ".wav.qvrext", channel or "skill", priority or 128) end
            function play(name, priority, ...)
                local player = request(name, priority)
                if not player then heard = heard .. "no " .. name .. " " return end
                player:Play(..., 0, false, 0, function(isPlayedOut) heard = heard .. name .. tostring(isPlayedOut) .. " " end)
                return player
            end
            ended = 0
            for _, name in ipairs { "a", "b", "c", "broken" } do
                request(name, 128, "first " .. name):Play(0, 0, false, 0, function() ended = ended + 1 end)
            end
            """);
        _world.RunUntil(() => _host.Run("return ended") == "4"); // all clips are loaded
        _world.RunFrames(5);
    }

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void WildCountOfPlayersMadeInAdvanceIsCut()
    {
        SoundCacheMan sounds = SoundCacheMan.Instance;
        sounds.max_cache_obj_count = int.MaxValue;
        // The new limit shows when the stock is rebuilt here, and no more than 1000 players are
        // made.
        sounds.ClearCacheSound();
        Assert.Equal(1000, sounds.mCacheObjectRoot!.Transform.ChildCount);
    }

    /// <summary>
    /// Builds a WAV with 8000 samples a second of one byte each, so 8000 bytes last exactly one
    /// second.
    /// </summary>
    private static byte[] OneSecond()
    {
        const int rate = 8000;
        using MemoryStream stream = new();
        using BinaryWriter writer = new(stream);
        // The u8 literal is written as bare bytes. A string would get a length in front and spoil
        // the header.
        writer.Write("RIFF"u8);
        // The size of all that follows: 4 for "WAVE", 24 for the format block, 8 for the head of
        // the data block, then the samples.
        writer.Write(36 + rate);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1); // plain samples
        writer.Write((short)1); // one channel
        writer.Write(rate);
        writer.Write(rate);
        writer.Write((short)1);
        writer.Write((short)8);
        writer.Write("data"u8);
        writer.Write(rate);
        writer.Write(new byte[rate]);
        return stream.ToArray();
    }

    /// <summary>
    /// A lower number weighs more: 127 drives out 128, but an equal one is refused. With room for
    /// two, 7 drives out 9 and leaves 8. A smaller limit refuses newcomers without cutting off what
    /// plays. "broken" is refused at once because its failure is known from the constructor.
    /// </summary>
    [Theory]
    [InlineData("play('a', 128, 0)", "atrue")]
    [InlineData("play('a', 128, 0) play('b', 128, 0)", "no b atrue")] // a new channel plays one sound at a time
    [InlineData("play('a', 128, 0) play('b', 127, 0)", "afalse btrue")]
    [InlineData("GameUtil.SetSoundMaxCount('skill', 2) play('a', 9, 0) play('b', 8, 0) play('c', 7, 0)", "afalse btrue ctrue")]
    [InlineData("GameUtil.SetSoundMaxCount('skill', 0) play('a', 0, 0)", "no a")]
    [InlineData("play('a', 9, 0) GameUtil.SetSoundMaxCount('skill', 0) play('b', 0, 0)", "no b atrue")]
    [InlineData("GameUtil.SetSoundMaxCount('skill', 9) play('a', 9, 0) play('a', 9, 0)", "no a atrue")] // twice at once is only louder
    [InlineData("play('broken', 9, 0) play('a', 9, 0)", "no broken atrue")]
    [InlineData("play('a', 9, 0):Stop(0) play('b', 9, 0)", "afalse btrue")]
    [InlineData("local player = play('a', 9, 0) player.pitch = 2 player:Stop(0) heard = heard .. play('b', 9, 0).pitch .. ' '", "afalse 1 btrue")]
    [InlineData("play('a', 9, 0).pitch = 0.3", "")] // which takes longer
    [InlineData("Clock.TimeScale = 0 play('a', 9, 0)", "atrue")]
    [InlineData("play('a', 9, 0.1).volume = 0 / 0", "atrue")]
    [InlineData("local player = play('a', 9, 0) player:Stop(0.5) player.volume = 1", "afalse")]
    [InlineData("local player = play('a', 9, 0) player:Play(0, 0.4, false, 0)", "")] // the first callback is dropped untold
    [InlineData("local player = play('a', 9, 0) player:Play(0, 0, true, 0, print)", "")]
    public void ChannelsAdmitSoundsByTheirWeightAndScriptsHearOfTheEnd(string script, string heard)
    {
        _host.Run(script);
        // 150 frames are 3 s, enough for a clip of one second but not at pitch 0.3, where it takes
        // 1 / 0.3 = 3.3 s.
        _world.RunFrames(150);
        Assert.Equal(heard, _host.Run("return heard")!.TrimEnd());
    }

    [Fact]
    public void ASoundThatCannotBeLoadedFreesItsChannel()
    {
        // Clearing the cache also forgets that "broken" failed, so it is admitted again and fails
        // only while it plays. The channel has room for one sound, so "a" gets in only if that
        // failure freed it.
        _host.Run("GameUtil.ClearCacheSound() play('broken', 9, 0)");
        _world.RunUntil(() => _host.Run("return heard") == "brokenfalse ");
        _host.Run("play('a', 9, 0)");
        _world.RunUntil(() => _host.Run("return heard") == "brokenfalse atrue ");
    }

    [Fact]
    public void SoundThatIsDestroyedWhileItFadesGivesItsClipBack()
    {
        for (int i = 0; i < 12; i++) // more than may have a clip at once
        {
            // The fade takes 1 s, so the object is destroyed in the middle of it. A clip that
            // stayed taken would soon turn a request into "no a"; the text must stay empty, which
            // also means that the callback isn't called.
            _host.Run("player = play('a', 9, 0) player:Stop(1) player.GameObject:Destroy()");
            _world.RunFrames(5);
        }
        Assert.Equal("", _host.Run("return heard"));
    }

    [Fact]
    public void ClipsAreLetGoOnceNobodyHasPlayedThemForAWhile()
    {
        _host.Run("player = request('a') player:Play(0, 0, true, 0)");
        // 16 s, in which "a" keeps looping. The clips of "b" and "c" go in that time, and the one
        // in use must stay.
        _world.RunFrames(800);
        Assert.Equal("a.wav.qvrext", Assert.Single(SoundCacheMan.Instance.GetComponentsInChildren<SoundClip>(includeInactive: true)).SoundName);
    }

    [Fact]
    public void PlayerThatAScriptGivesBackEndsItsSound()
    {
        for (int i = 0; i < 12; i++) // more than may have a clip at once
        {
            // Unlike a destroyed player, one that is given back reports its end, with false, in
            // every round.
            _host.Run("SoundCacheMan.Instance:GiveBack(play('a', 9, 0))");
            _world.RunFrames(5);
        }
        Assert.Equal(string.Concat(Enumerable.Repeat("afalse ", 12)), _host.Run("return heard"));
    }

    [Fact]
    public void PlayersComeWithoutWhatTheirLastOwnerHungOnThem()
    {
        // The second request gets the same player back, so the Light has to be gone by the next
        // frame.
        _host.Run("player = play('a', 9, 0) player.GameObject:AddComponent('Light') player:Stop(0) next = play('b', 9, 0)");
        _world.RunFrames(1);
        Assert.Equal("true nil", _host.Run("return tostring(next == player) .. ' ' .. tostring(next:GetComponent('Light'))"));
        _host.Run("light = next.GameObject:AddComponent('Light') next:Stop(0)");
        _world.RunFrames(1);
        Assert.Equal("true", _host.Run("return light.isnil")); // also when nobody asks for the player again
    }

    [Theory, InlineData("play('a', 9, 0):Stop(0.1)"), InlineData("play('a', 9, 0) GameUtil.SetVolume('skill', 0)")]
    public void PlayerThatWasFadedOutWaitsForItsNextStart(string before)
    {
        _host.Run(before);
        // 1.6 s, longer than the clip. The new owner then waits another 0.5 s before Play, and the
        // player must not be taken back from it meanwhile.
        _world.RunFrames(80);
        _host.Run("heard = '' player = request('b')");
        _world.RunFrames(25);
        _host.Run("player:Play(0, 0, false, 0, function(isPlayedOut) heard = tostring(isPlayedOut) end)");
        _world.RunFrames(80);
        Assert.Equal("true", _host.Run("return heard"));
    }

    [Fact]
    public void PlayerWaitsForItsNewOwnerAlthoughTheLastOneStartedItAgain()
    {
        // The old owner starts the player after its stop, and the cleared cache makes the clip
        // load again. It arrives when the player already belongs to "next", which hasn't called
        // Play, so the source must stay silent.
        _host.Run("player = play('a', 9, 0) player:Stop(0) player:Play(0, 0, false, 0) GameUtil.ClearCacheSound() next = request('b')");
        AudioSource source = SoundCacheMan.Instance.GetComponentInChildren<AudioSource>()!;
        _world.RunUntil(() => source.Clip.Exists());
        Assert.Equal("true false", _host.Run("return tostring(next == player) .. ' ' .. tostring(next.IsPlaying)"));
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void VolumesGlideAndMutesCutIn()
    {
        _host.Run("player = request('a', 9) player:Play(0.4, 0, true, 0)");
        // A fade-in of 0.4 s takes 20 frames, so it is at 0.5 after 10.
        Assert.Equal(("0", "0.5", "1"), (Volume(0), Volume(10), Volume(11)));
        World.Current.Pause(true);
        World.Current.Pause(false);
        Assert.Equal(("0.1", "0.6", "1"), (Volume(0), Volume(10), Volume(10))); // the player of the game may have forgotten it
        _host.Run("GameUtil.SetVolume('skill', 0.6)");
        // The way from 1 to 0.6 also takes 20 frames: after 8 of them, 1 - 0.4 * 8 / 20 = 0.84.
        Assert.Equal(("0.84", "0.6"), (Volume(8), Volume(12)));
        _host.Run("GameUtil.SetSoundMute('skill', true, nil)"); // nil means that those that play now go on
        Assert.Equal("false", _host.Run("return player.mute"));
        // Leaving the third argument out is not the same as passing nil: now the playing sound is
        // muted too.
        _host.Run("GameUtil.SetSoundMute('skill', true)");
        Assert.Equal("true", _host.Run("return player.mute and GameUtil.GetSoundMute('skill')"));

        _host.Run("GameUtil.SetSoundMute('skill', false) player:Stop(0.2) GameUtil.SetVolume('skill', 0.6)");
        Assert.Equal(("0.3", "0"), (Volume(5), Volume(5))); // it doesn't come up again

        string? Volume(int afterFrames)
        {
            _world.RunFrames(afterFrames);
            // tonumber drops the trailing zeros, so "0.50" is compared as "0.5".
            return _host.Run("return tonumber(string.format('%.2f', player.currentVolume))");
        }
    }
}
