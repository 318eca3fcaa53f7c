using Client.App;
using Client.Cameras;
using Client.Input;
using Client.Lua;
using Client.Settings;
using static Client.Lua.LuaNativeApi;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <remarks>What the entry component and the main camera offer to scripts.</remarks>
public static partial class GameUtil
{
    private static EntryPoint Entry => EntryPoint.Instance;

    public static int AddGlobalTimer(nint L) => AddGlobalTimer(L, late: false);

    public static int AddGlobalLateTimer(nint L) => AddGlobalTimer(L, late: true);

    /// <summary>Interval in seconds, whether it ends after its first call, function, and maybe an argument for it.</summary>
    private static int AddGlobalTimer(nint L, bool late)
    {
        lua_pushvalue(L, 3);
        int callback = luaL_ref(L, LuaPseudoIndex.Registry);
        int argument = LuaRefConst.NoRef;
        if (lua_gettop(L) >= 4 && !IsNil(L, 4))
        {
            lua_pushvalue(L, 4);
            argument = luaL_ref(L, LuaPseudoIndex.Registry);
        }
        lua_pushinteger(L, Entry.AddTimer(ToFloat(L, 1), lua_toboolean(L, 2), callback, argument, late));
        return 1;
    }

    public static int RemoveGlobalTimer(nint L) => Do(() => Entry.RemoveTimer(lua_tointeger(L, 1)));

    public static int ResetGlobalTimer(nint L) => Do(() => Entry.ResetTimer(lua_tointeger(L, 1)));

    public static int AddSleepTimeoutController(nint L) => Give(L, SystemSettingRefresher.Instance.AddRequest());

    public static int SetSleepTimeoutController(nint L)
        => Do(() => SystemSettingRefresher.Instance.SetRequest(lua_tointeger(L, 1), lua_tointeger(L, 2), lua_tointeger(L, 3)));

    public static int RemoveSleepTimeoutController(nint L)
        => Do(() => SystemSettingRefresher.Instance.RemoveRequest(lua_tointeger(L, 1)));

    public static int EnableTick(nint L) => Do(() => Entry.EnableTick(lua_toboolean(L, 1)));

    public static int GetFPS(nint L) => Give(L, EntryPoint.curFpsNum);

    public static int ShowFPS(nint L) => Do(() => Entry.ShowFPS(lua_toboolean(L, 1)));

    public static int ShowServerTime(nint L) => Do(() => Entry.ShowServerTime(lua_toboolean(L, 1)));

    public static int ShowStat(nint L) => Do(() => Entry.ShowStat(lua_toboolean(L, 1)));

    /// <summary>x, y, width, height in pixels, and the text.</summary>
    public static int AddStatInfo(nint L)
        => Do(() => Entry.AddStatInfo(new(ToFloat(L, 1), ToFloat(L, 2), ToFloat(L, 3), ToFloat(L, 4)), LuaNativeApi.ToString(L, 5) ?? ""));

    public static int RemoveAllStatInfo(nint L) => Do(Entry.RemoveAllStatInfo);

    public static int IsEvaluation(nint L) => Give(L, Entry.IsEvaluation());

    public static int IsForceGuest(nint L) => Give(L, Entry.IsForceGuest());

    public static int IsNoResourceUpdate(nint L) => Give(L, Entry.IsNoResourceUpdate());

    public static int GetIsIosReview(nint L) => Give(L, Entry.isIosReview);

    public static int GetLocalIp(nint L) => Give(L, Entry.localIp);

    public static int GetProxySDK(nint L) => Give(L, (int)Entry.GetProxySDK());

    public static int SetProxySDK(nint L) => Do(() => Entry.SetProxySDK((SdkProxyChannel)lua_tointeger(L, 1)));

    public static int GetPreviewState(nint L) => Give(L, GameCore.Instance.GetPreviewState());

    public static int SetNeedUpdateWirelessNetwork(nint L)
        => Do(() => EntryPoint.isNeedUpdateWirelessNetwork = lua_toboolean(L, 1));

    public static int CreateGameUpdateBackgroundDialog(nint L) => Do(Entry.CreateGameUpdateBackgroundDialog);

    public static int DestroyGameUpdateBackgroundDialog(nint L) => Do(Entry.DestroyGameUpdateBackgroundDialog);

    public static int GetMainCamera(nint L) => LuaHelper.PushObject(L, GameCore.Instance.mainCamera, nameof(MainCamera));

    public static int GetCamMainFov(nint L) => Give(L, GameCore.Instance.mainCamera.camMain.fov);

    public static int SetCamMainFov(nint L) => Do(() => GameCore.Instance.mainCamera.camMain.fov = ToFloat(L, 1));

    /// <summary>Change of acceleration, seconds it may take, seconds without another shake.</summary>
    public static int SetShakeDetectorParam(nint L) => Do(() => ShakeDetector.SetParam(ToFloat(L, 1), ToFloat(L, 2), ToFloat(L, 3)));

    private static int Do(Action action)
    {
        action();
        return 0;
    }
}
