using Client.Cameras;
using Client.Cameras.Zones;
using Client.Diagnostics;
using Client.Input;
using Client.Lua;
using Client.Sdk;
using Client.Settings;
using Client.Timers;
using Client.Update.Panels;
using Client.Update.Program;
using Client.Update.Resources;
using static Client.Lua.LuaNativeApi;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <remarks>What the entry component and the main camera offer to scripts.</remarks>
public static partial class GameUtil
{
    private static ClientHost Entry => ClientHost.Instance;

    public static int AddGlobalTimer(nint L) => AddGlobalTimer(L, late: false);

    public static int AddGlobalLateTimer(nint L) => AddGlobalTimer(L, late: true);

    /// <summary>Interval in seconds, whether it ends after its first call, function, and maybe an argument for it.</summary>
    private static int AddGlobalTimer(nint L, bool late)
    {
        int argument = LuaArgument.IsAbsent(L, 4) ? LuaRefConst.NoRef : LuaArgument.Keep(L, 4);
        return Give(L, GlobalTimers.Instance.AddTimer(ToFloat(L, 1), lua_toboolean(L, 2), LuaArgument.Keep(L, 3), argument, late));
    }

    public static int RemoveGlobalTimer(nint L) => Do(() => GlobalTimers.Instance.RemoveTimer(lua_tointeger(L, 1)));

    public static int ResetGlobalTimer(nint L) => Do(() => GlobalTimers.Instance.ResetTimer(lua_tointeger(L, 1)));

    public static int AddSleepTimeoutController(nint L) => Give(L, SystemSettingRefresher.Instance.AddRequest());

    public static int SetSleepTimeoutController(nint L)
        => Do(() => SystemSettingRefresher.Instance.SetRequest(lua_tointeger(L, 1), lua_tointeger(L, 2), lua_tointeger(L, 3)));

    public static int RemoveSleepTimeoutController(nint L)
        => Do(() => SystemSettingRefresher.Instance.RemoveRequest(lua_tointeger(L, 1)));

    public static int EnableTick(nint L) => Do(() => Entry.EnableTick(lua_toboolean(L, 1)));

    public static int GetFPS(nint L) => Give(L, ClientHost.curFpsNum);

    public static int ShowFPS(nint L) => Do(() => DebugOverlay.Instance.ShowFPS(lua_toboolean(L, 1)));

    public static int ShowServerTime(nint L) => Do(() => DebugOverlay.Instance.ShowServerTime(lua_toboolean(L, 1)));

    public static int ShowStat(nint L) => Do(() => DebugOverlay.Instance.ShowStat(lua_toboolean(L, 1)));

    /// <summary>x, y, width, height in pixels, and the text.</summary>
    public static int AddStatInfo(nint L)
        => Do(() => DebugOverlay.Instance.AddStatInfo(new(ToFloat(L, 1), ToFloat(L, 2), ToFloat(L, 3), ToFloat(L, 4)), LuaNativeApi.ToString(L, 5) ?? ""));

    public static int RemoveAllStatInfo(nint L) => Do(DebugOverlay.Instance.RemoveAllStatInfo);

    public static int IsEvaluation(nint L) => Give(L, GameUpdater.IsEvaluation());

    public static int IsForceGuest(nint L) => Give(L, Entry.IsForceGuest());

    public static int IsNoResourceUpdate(nint L) => Give(L, Entry.IsNoResourceUpdate());

    public static int GetIsIosReview(nint L) => Give(L, Entry.isIosReview);

    public static int GetLocalIp(nint L) => Give(L, Entry.localIp);

    public static int GetProxySDK(nint L) => Give(L, (int)Entry.GetProxySDK());

    public static int SetProxySDK(nint L) => Do(() => ChannelSdk.Change((SdkProxyChannel)lua_tointeger(L, 1)));

    public static int GetPreviewState(nint L) => Give(L, GamePackages.IsPreview);

    public static int SetNeedUpdateWirelessNetwork(nint L)
        => Do(() => ClientHost.isNeedUpdateWirelessNetwork = lua_toboolean(L, 1));

    public static int CreateGameUpdateBackgroundDialog(nint L) => Do(UpdateBackground.Create);

    public static int DestroyGameUpdateBackgroundDialog(nint L) => Do(UpdateBackground.Destroy);

    public static int GetMainCamera(nint L) => LuaHelper.PushObject(L, MainCamera.Instance, nameof(MainCamera));

    public static int GetCamMainFov(nint L) => Give(L, MainCamera.Instance.camMain.fov);

    public static int SetCamMainFov(nint L) => Do(() => MainCamera.Instance.camMain.fov = ToFloat(L, 1));

    /// <summary>Tells the views of the scene whom to look at.</summary>
    public static int StoreHostPlayer(nint L)
    {
        StorePlayer.player = LuaArgument.Bound<GameObject>(L, 1);
        StorePlayer.SyncSceneCinema();
        return 0;
    }

    /// <summary>Scripts of an older camera still call this; it does nothing.</summary>
    public static int BindCamRigForMainCamera(nint L) => 0;

    /// <summary>Change of acceleration, seconds it may take, seconds without another shake.</summary>
    public static int SetShakeDetectorParam(nint L) => Do(() => ShakeDetector.SetParam(ToFloat(L, 1), ToFloat(L, 2), ToFloat(L, 3)));

    private static int Do(Action action)
    {
        action();
        return 0;
    }
}
