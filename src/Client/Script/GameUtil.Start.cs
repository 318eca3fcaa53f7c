using Client.App;
using Client.Cameras;
using Client.Lua;
using Client.Res;
using static Client.Lua.LuaNativeApi;

namespace Client.Script;

/// <remarks>What the entry component and the main camera offer to scripts.</remarks>
public static partial class GameUtil
{
    private static readonly LuaRegEntry[] StartEntries =
    [
        new(nameof(AddGlobalTimer), AddGlobalTimer),
        new(nameof(AddGlobalLateTimer), AddGlobalLateTimer),
        new(nameof(RemoveGlobalTimer), RemoveGlobalTimer),
        new(nameof(ResetGlobalTimer), ResetGlobalTimer),
        new(nameof(AddSleepTimeoutController), AddSleepTimeoutController),
        new(nameof(SetSleepTimeoutController), SetSleepTimeoutController),
        new(nameof(RemoveSleepTimeoutController), RemoveSleepTimeoutController),
        new(nameof(EnableTick), EnableTick),
        new(nameof(GetFPS), GetFPS),
        new(nameof(ShowFPS), ShowFPS),
        new(nameof(ShowServerTime), ShowServerTime),
        new(nameof(ShowStat), ShowStat),
        new(nameof(AddStatInfo), AddStatInfo),
        new(nameof(RemoveAllStatInfo), RemoveAllStatInfo),
        new(nameof(IsEvaluation), IsEvaluation),
        new(nameof(IsForceGuest), IsForceGuest),
        new(nameof(IsNoResourceUpdate), IsNoResourceUpdate),
        new(nameof(GetIsIosReview), GetIsIosReview),
        new(nameof(GetLocalIp), GetLocalIp),
        new(nameof(GetProxySDK), GetProxySDK),
        new(nameof(SetProxySDK), SetProxySDK),
        new(nameof(GetPreviewState), GetPreviewState),
        new(nameof(SetNeedUpdateWirelessNetwork), SetNeedUpdateWirelessNetwork),
        new(nameof(CreateGameUpdateBackgroundDialog), CreateGameUpdateBackgroundDialog),
        new(nameof(DestroyGameUpdateBackgroundDialog), DestroyGameUpdateBackgroundDialog),
        new(nameof(ReleaseAll), ReleaseAll),
        new(nameof(GetMainCamera), GetMainCamera),
        new(nameof(GetCamMainFov), GetCamMainFov),
        new(nameof(SetCamMainFov), SetCamMainFov),
    ];

    private static EntryPoint Entry => EntryPoint.Instance;

    public static void Register(nint L)
    {
        LuaRegEntry.RegisterLibrary(L, nameof(GameUtil), StartEntries);
        LuaRegEntry.RegisterLibrary(L, nameof(GameUtil), new LuaRegEntry(nameof(AsyncLoad), AsyncLoad));
    }

    /// <summary>Loads an asset by path and hands it to a function: nil when it is missing.</summary>
    private static int AsyncLoad(nint L)
    {
        LuaFunctionRef callback = LuaFunctionRef.FromArgument(L, 2) ?? throw new LuaException("AsyncLoad: #2 param must be function");
        ResourceCache.AsyncLoadAndUnloadBundle(LuaNativeApi.ToString(L, 1) ?? "", false, false, asset =>
        {
            LuaState state = LuaStateHolder.state!;
            GetRef(state.GetL(), callback.Ref);
            callback.Release();
            LuaHelper.PushObject(state.GetL(), asset);
            state.Call(1);
        });
        return 0;
    }

    private static int AddGlobalTimer(nint L) => AddGlobalTimer(L, late: false);

    private static int AddGlobalLateTimer(nint L) => AddGlobalTimer(L, late: true);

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

    private static int RemoveGlobalTimer(nint L) => Do(() => Entry.RemoveTimer(lua_tointeger(L, 1)));

    private static int ResetGlobalTimer(nint L) => Do(() => Entry.ResetTimer(lua_tointeger(L, 1)));

    private static int AddSleepTimeoutController(nint L) => Give(L, SystemSettingRefresher.Instance.AddRequest());

    private static int SetSleepTimeoutController(nint L)
        => Do(() => SystemSettingRefresher.Instance.SetRequest(lua_tointeger(L, 1), lua_tointeger(L, 2), lua_tointeger(L, 3)));

    private static int RemoveSleepTimeoutController(nint L)
        => Do(() => SystemSettingRefresher.Instance.RemoveRequest(lua_tointeger(L, 1)));

    private static int EnableTick(nint L) => Do(() => Entry.EnableTick(lua_toboolean(L, 1)));

    private static int GetFPS(nint L) => Give(L, EntryPoint.curFpsNum);

    private static int ShowFPS(nint L) => Do(() => Entry.ShowFPS(lua_toboolean(L, 1)));

    private static int ShowServerTime(nint L) => Do(() => Entry.ShowServerTime(lua_toboolean(L, 1)));

    private static int ShowStat(nint L) => Do(() => Entry.ShowStat(lua_toboolean(L, 1)));

    /// <summary>x, y, width, height in pixels, and the text.</summary>
    private static int AddStatInfo(nint L)
        => Do(() => Entry.AddStatInfo(new(ToFloat(L, 1), ToFloat(L, 2), ToFloat(L, 3), ToFloat(L, 4)), LuaNativeApi.ToString(L, 5) ?? ""));

    private static int RemoveAllStatInfo(nint L) => Do(Entry.RemoveAllStatInfo);

    private static int IsEvaluation(nint L) => Give(L, Entry.IsEvaluation());

    private static int IsForceGuest(nint L) => Give(L, Entry.IsForceGuest());

    private static int IsNoResourceUpdate(nint L) => Give(L, Entry.IsNoResourceUpdate());

    private static int GetIsIosReview(nint L) => Give(L, Entry.isIosReview);

    private static int GetLocalIp(nint L)
    {
        PushString(L, Entry.localIp);
        return 1;
    }

    private static int GetProxySDK(nint L) => Give(L, (int)Entry.GetProxySDK());

    private static int SetProxySDK(nint L) => Do(() => Entry.SetProxySDK((SdkProxyChannel)lua_tointeger(L, 1)));

    private static int GetPreviewState(nint L) => Give(L, GameCore.Instance.GetPreviewState());

    private static int SetNeedUpdateWirelessNetwork(nint L)
        => Do(() => EntryPoint.isNeedUpdateWirelessNetwork = lua_toboolean(L, 1));

    private static int CreateGameUpdateBackgroundDialog(nint L) => Do(Entry.CreateGameUpdateBackgroundDialog);

    private static int DestroyGameUpdateBackgroundDialog(nint L) => Do(Entry.DestroyGameUpdateBackgroundDialog);

    private static int ReleaseAll(nint L) => Do(EntryPoint.SetReleaseAllFlag);

    private static int GetMainCamera(nint L) => LuaHelper.PushObject(L, GameCore.Instance.mainCamera, nameof(MainCamera));

    private static int GetCamMainFov(nint L) => Give(L, GameCore.Instance.mainCamera.camMain.fov);

    private static int SetCamMainFov(nint L) => Do(() => GameCore.Instance.mainCamera.camMain.fov = ToFloat(L, 1));

    private static int Do(Action action)
    {
        action();
        return 0;
    }

    private static int Give(nint L, bool value)
    {
        lua_pushboolean(L, value);
        return 1;
    }

    private static int Give(nint L, double value)
    {
        lua_pushnumber(L, value);
        return 1;
    }
}
