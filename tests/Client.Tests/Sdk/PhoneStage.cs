using Client.Script;
using Client.Sdk;
using Client.Sdk.Aggregator;
using Client.Sdk.Analytics;
using Client.Sdk.Android;
using Client.Settings;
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
        Forget(app);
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
        Forget(null);
        DeviceInfo.Platform = PlatformKind.WindowsPlayer;
        (SystemInfoBridge.HASNOTCH, SystemInfoBridge.NOTCH_HEIGHT) = (false, 80);
        _world.Dispose();
        Scripts.Dispose();
        ClientHost.Instance = null!;
    }

    private static void Forget(IAndroidApp? app)
    {
        AndroidPlayer.Use(app);
        SimulatedPhone.Reset();
        SDKProxy.ResetInterface();
        U8SdkBridge.Forget();
        AnalyticsBridge.Instance.Forget();
    }
}
