using Client.Core.Files;
using Client.Lua;
using Client.Script;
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
    [Theory, InlineData("0.5", 0.5f), InlineData("q", 1f), InlineData("nan", 1f), InlineData("-7", 1f), InlineData("", 1f)]
    public void DamagedVolumeKeepsNobodyOut(string kept, float volume)
    {
        SleepingEntry.Add();
        NativeFileReader.InitPackageLayer(2, Repository.PathOf("content"), readsLooseFiles: true);
        LuaHelper.SetLuaRoot("lua");
        GameUtil.Register(_scripts.L);
        Preferences.SetString("settings.volume", kept);
        _scripts.Run("require('screens.settings').applyFirst()");
        Assert.Equal(volume, AudioListener.Volume);
        Assert.Empty(_scripts.Errors);
    }
}
