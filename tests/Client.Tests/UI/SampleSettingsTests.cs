using Client.Core.Files;
using Client.Lua;
using Client.Script;
using Client.Sounds;
using Client.Tests.App;
using Client.Tests.Lua;
using Engine.Assets;
using Engine.Audio;

namespace Client.Tests.UI;

/// <summary>The sample game's settings, as an earlier run has left them.</summary>
public sealed class SampleSettingsTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
    }

    /// <remarks>They count before there is a screen that could put them right.</remarks>
    [Theory, InlineData("0.7", 0.7f, 0.7f), InlineData("q", 1f, 0.32f), InlineData("nan", 1f, 0.32f), InlineData("-7", 1f, 0.32f), InlineData("", 1f, 0.32f)]
    public void SoundIsAsLoudAsItsSlidersWereLeftUnlessThatIsDamaged(string kept, float volume, float music)
    {
        SleepingEntry.Add();
        NativeFileReader.InitPackageLayer(2, Repository.PathOf("content"), readsLooseFiles: true);
        LuaHelper.SetLuaRoot("lua");
        GameUtil.Register(_scripts.L);
        AudioSource song = new GameObject("song", typeof(AudioSource), typeof(SoundAutoBinding)).GetComponent<AudioSource>()!;
        _world.RunFrame(0.02f); // it plays before the sliders are asked
        foreach (string slider in (string[])["volume", "music"])
            Preferences.SetString($"settings.{slider}", kept);
        _scripts.Run("require('screens.settings').applyFirst()");
        Assert.Equal((volume, music), (AudioListener.Volume, song.Volume));
        Assert.Empty(_scripts.Errors);
    }
}
