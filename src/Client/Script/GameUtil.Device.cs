using Client.Input;
using Client.Lua;
using Client.Sdk;
using Client.Settings;
using Client.Update.Program;

namespace Client.Script;

/// <summary>What the device does beside the game: its screen's sleep, its movement, its place in the network.</summary>
public static partial class GameUtil
{
    /// <summary>Makes a request to keep the screen awake and gives its number.</summary>
    [ScriptFunction]
    public static int AddSleepTimeoutController() => SystemSettingRefresher.Instance.AddRequest();

    [ScriptFunction(IsLenient = true)]
    public static void SetSleepTimeoutController(int request, int priority, int timeout)
        => SystemSettingRefresher.Instance.SetRequest(request, priority, timeout);

    [ScriptFunction(IsLenient = true)]
    public static void RemoveSleepTimeoutController(int request) => SystemSettingRefresher.Instance.RemoveRequest(request);

    /// <summary>Change of acceleration that counts as a shake, seconds that it may take, seconds without another one.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetShakeDetectorParam(float threshold, float window, float pause) => ShakeDetector.SetParam(threshold, window, pause);

    [ScriptFunction]
    public static string GetLocalIp() => ClientHost.Instance.localIp;

    [ScriptFunction(IsLenient = true)]
    public static void SetNeedUpdateWirelessNetwork(bool isNeeded) => UpdateFlowState.FollowsNetwork = isNeeded;

    /// <summary>Bytes that are free where a path lies, the last one given.</summary>
    [ScriptFunction(IsLenient = true)]
    public static double GetDiskFreeSpace(string? path, string? last = null) => AndroidStorageHelper.GetAvailableBytes(last ?? path ?? "");
}
