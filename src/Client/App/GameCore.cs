using Client.Cameras;
using Client.Core.Files;
using Client.Diagnostics;
using Client.Input;
using Client.Net.Session;
using Client.Res.Parking;
using Client.Skills.Reactions;
using Client.Timers;
using Client.Update.Resources;

namespace Client.App;

/// <summary>Owns the server clock and the main camera, and opens the resource packages.</summary>
/// <remarks>Made at its first use, which may be a fixed step before the start-up has finished.</remarks>
public sealed class GameCore : WorldSystem<GameCore>
{
    public TimeUtil timeUtil => TimeUtil.Server;

    public MainCamera mainCamera => MainCamera.Instance;

    public KnockUpMotionTable knockUpTable { get; } = KnockUpMotionTable.Instance;

    public IntervalTimer intervalTimer { get; } = new(period: 2f);

    /// <summary>Above 0 the client's own game data isn't sent to the server.</summary>
    public float gameDataHold
    {
        get => VXGameSession.Instance.GameDataHold;
        set => VXGameSession.Instance.GameDataHold = value;
    }

    /// <returns>False when a package is missing; the game can't start then.</returns>
    public bool Init()
    {
        TouchInput.SetSimulate(false);
        if (!OpenFilePackages())
        {
            Log.Error("Failed to initialize file packages");
            return false;
        }
        ResCache.Instance.Init();
        return true;
    }

    public bool Tick(float seconds) => timeUtil.Tick(seconds);

    public void LateTick(float seconds)
    {
        knockUpTable.Show(World.Current.FixedStepShare);
        mainCamera.Tick(seconds);
    }

    public void FixedTick(float seconds) => knockUpTable.Tick(seconds);

    public string GetDeviceInfo() => DeviceInfoText.Build();

    /// <summary>Whether the packages of the next version were opened over the usual ones.</summary>
    public bool GetPreviewState() => GamePackages.IsPreview;

    public bool OpenFilePackages() => GamePackages.Open();

    public void ClosePackages() => NativeFileReader.CloseAllFilePackages();
}
