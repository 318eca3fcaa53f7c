using Client.Script;
using Client.Sdk.Android;
using Client.Tests.App;
using Client.Tests.Lua;
using Engine.Device;

namespace Client.Tests.Sdk;

/// <summary>A world with scripts that runs as on an Android phone.</summary>
internal sealed class PhoneStage : IDisposable
{
    private readonly World _world = new();

    /// <param name="app">The application around the game; none for the simulated one.</param>
    /// <param name="platform">What the game takes its machine for.</param>
    public PhoneStage(IAndroidApp? app = null, PlatformKind platform = PlatformKind.Android)
    {
        DeviceInfo.Platform = platform;
        if (app is not null)
            AndroidPlayer.Use(app);
        SleepingEntry.Add();
        GameUtil.Register(Scripts.L);
    }

    public ScriptHost Scripts { get; } = new();

    /// <summary>Runs a script and then the frames that its answers take.</summary>
    public string? Run(string script, int frames = 0)
    {
        string? result = Scripts.Run(script);
        for (; frames > 0; frames--)
            _world.RunFrame(0.02f);
        return result;
    }

    public void Dispose()
    {
        DeviceInfo.Platform = PlatformKind.WindowsPlayer;
        _world.Dispose();
        Scripts.Dispose();
    }
}
