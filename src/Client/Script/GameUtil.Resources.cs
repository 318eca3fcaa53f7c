using Client.Settings;
using Client.Core;
using Client.Lua;
using Client.Res.Bundles;
using Client.Res.Files;
using Client.Res.Parking;
using Engine;
using Engine.Rendering.Textures;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Loading resources, tuning the loaders, and keeping finished objects.</summary>
public static partial class GameUtil
{
    private static readonly Func<EngineObject, bool> IsTexture = static asset => asset is Texture;

    // What AsyncLoad does when the script doesn't say.
    private static bool _defaultSyncIO;
    private static bool _defaultCreateImmediate;

    // A delay that makes loading as slow as on a poor device, in seconds.
    private static float _resDelay;
    private static bool _resDelayAll; // also for answers that come inside the call

    public static int SetDefaultSyncIO(nint L)
    {
        _defaultSyncIO = LuaNativeApi.lua_toboolean(L, 1);
        return 0;
    }

    public static int SetDefaultCreateImmidiate(nint L)
    {
        _defaultCreateImmediate = LuaNativeApi.lua_toboolean(L, 1);
        return 0;
    }

    /// <summary>Seconds of each frame that loading may take.</summary>
    public static int SetLoadTimeLimit(nint L)
    {
        BundleFileLoader.SetLoadTimeLimit(LuaNativeApi.ToFloat(L, 1));
        return 0;
    }

    public static int SetLoadCountLimit(nint L)
    {
        BundleFileLoader.SetLoadCountLimit(LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    public static int SetCreateImmidiateThreshold(nint L)
    {
        BundleFileLoader.SetCreateImmediateThreshold(LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    public static int SetResDelay(nint L)
    {
        _resDelay = LuaNativeApi.ToFloat(L, 1);
        _resDelayAll = LuaNativeApi.lua_toboolean(L, 2);
        return 0;
    }

    public static int GetResDelay(nint L)
    {
        LuaNativeApi.lua_pushnumber(L, _resDelay);
        LuaNativeApi.lua_pushboolean(L, _resDelayAll);
        return 2;
    }

    /// <summary>Loads a resource; the function gets it, or nil. Arguments: path, function, release, syncIO, createImmediate.</summary>
    public static int AsyncLoad(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "LuaAsyncLoadResource: first param must be string");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 2), "LuaAsyncLoadResource: second param must be function");
        string path = LuaArgument.Text(L, 1);
        if (path.Length == 0)
        {
            Log.Warning("load res name = empty");
            return 0;
        }
        bool releases = LuaArgument.Flag(L, 3, otherwise: true);
        bool syncIO = LuaArgument.Flag(L, 4, _defaultSyncIO);
        bool createImmediate = LuaArgument.Flag(L, 5, _defaultCreateImmediate);
        LuaFunctionRef function = LuaFunctionRef.FromArgument(L, 2)!;

        bool isInsideCall = true;
        Action<EngineObject?> deliver = asset => Deliver(function, path, asset);
        Action<EngineObject?> answer = _resDelay == 0f ? deliver : asset =>
        {
            if (isInsideCall && !_resDelayAll)
                deliver(asset);
            else
                ClientHost.Instance.StartRoutine(DeliverLater(deliver, asset));
        };
        if (releases)
            ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO, createImmediate, answer);
        else
            ResourceCache.LoadAsync(path, syncIO, createImmediate, answer);
        isInsideCall = false;
        return 0;
    }

    /// <summary>Loads a resource inside the call; nil when it can't be loaded or is being loaded. Arguments: path, release.</summary>
    public static int SyncLoad(nint L)
    {
        if (!LuaNativeApi.lua_isstring(L, 1))
        {
            Log.Warning("load res name = empty@@@@@");
            LuaArgument.Check(false, "LuaSyncLoadResource: first param must be string");
        }
        string path = LuaArgument.Text(L, 1);
        if (path.Length == 0)
            Log.Warning("load res name = empty>>>>>>>>>>>>>>>>>>>>>>>>>>");
        EngineObject? asset = LuaArgument.Flag(L, 2, otherwise: true) ? ResourceCache.LoadSyncAndUnloadBundle(path) : ResourceCache.LoadSync(path);
        if (asset is null)
            Log.Warning($"LuaSyncLoadResource failed to load: {path}");
        return LuaHelper.PushObject(L, asset);
    }

    /// <summary>Loads nothing; scripts use <see cref="AsyncLoad"/>.</summary>
    public static int LoadAsset(nint L) => 0;

    public static int PrintResourceCache(nint L)
    {
        ResourceCache.PrintCachedBundles();
        return 0;
    }

    public static int ClearResourceCache(nint L)
    {
        ResourceCache.Clear();
        return 0;
    }

    public static int ReleaseDelayCacheBundle(nint L)
    {
        ResourceCache.Instance.ReleaseDelayCacheBundle();
        return 0;
    }

    public static int getTextureAssetCacheCount(nint L) => Give(L, ResourceCache.CountCachedAssets(IsTexture));

    public static int EnableResLog(nint L)
    {
        ResourceCache.EnableResLog(LuaNativeApi.lua_toboolean(L, 1), LuaNativeApi.lua_toboolean(L, 2));
        return 0;
    }

    public static int GetResLog(nint L) => Give(L, ResourceCache.GetResLog());

    public static int SetFileLoaderLowPriority(nint L)
    {
        FileLoader.SetThreadPriority(LuaNativeApi.lua_toboolean(L, 1) ? 1 : 2);
        return 0;
    }

    public static int SetFileLoaderHighPriority(nint L)
    {
        FileLoader.SetThreadPriority(LuaNativeApi.lua_tointeger(L, 1) switch { 0 => 1, 1 => 2, _ => 3 });
        return 0;
    }

    public static int SetFileLoaderPriorityForMap(nint L)
    {
        FileLoader.SetThreadPriorityForMap(LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    public static int EnableIOLog(nint L)
    {
        FileLoader.EnableLog(LuaNativeApi.lua_toboolean(L, 1));
        return 0;
    }

    public static int GetIOLog(nint L) => Give(L, FileLoader.GetLog());

    /// <summary>Takes back a parked object: the object and what was parked with it, or nil twice.</summary>
    public static int FindResCache(nint L)
    {
        ResCache.Instance.FindResCache(LuaArgument.Text(L, 1), out ResCacheItem item);
        LuaHelper.PushObject(L, item.obj);
        LuaHelper.PushObject(L, item.userData.Exists() ? item.userData : null);
        return 2;
    }

    /// <summary>Parks an object that the script has finished with. Arguments: key, object, what belongs to it or nil.</summary>
    public static int AddResCache(nint L)
    {
        string key = LuaArgument.Text(L, 1);
        EngineObject parked = LuaArgument.Bound<EngineObject>(L, 2);
        ResCache.Instance.AddResCache(key, parked, LuaArgument.IsAbsent(L, 3) ? null : LuaArgument.Bound<EngineObject>(L, 3));
        return 0;
    }

    /// <summary>Destroys what has been parked for too long, up to a number of objects; returns how many.</summary>
    public static int UpdateResCache(nint L) => Give(L, ResCache.Instance.UpdateResCache(LuaNativeApi.lua_tointeger(L, 1)));

    public static int RemoveAllResCache(nint L)
    {
        ResCache.Instance.RemoveAll();
        return 0;
    }

    public static int GetResCacheCount(nint L) => Give(L, ResCache.Instance.GetCount());

    public static int SetMaxResCacheCount(nint L)
    {
        ResCache.Instance.maxCount = LuaNativeApi.lua_tointeger(L, 1);
        return 0;
    }

    public static int SetMaxResCacheTime(nint L)
    {
        ResCache.Instance.maxTime = LuaNativeApi.ToFloat(L, 1);
        return 0;
    }

    /// <summary>Makes a picture with transparency from one without and a list of alpha values, both as byte arrays; nil when they don't fit.</summary>
    public static int GenAlphaTexFromJPG(nint L)
    {
        byte[]? BytesAt(int index) => LuaNativeApi.lua_isuserdata(L, index) ? LuaArgument.Bound<ByteArray>(L, index).Bytes : null;
        return LuaHelper.PushObject(L, CommonUtil.GenAlphaTexFromJPG(BytesAt(1), BytesAt(2)));
    }

    /// <summary>Ends the game's run from the next frame on and frees everything.</summary>
    public static int ReleaseAll(nint L)
    {
        ClientHost.SetReleaseAllFlag();
        return 0;
    }

    private static void Deliver(LuaFunctionRef function, string path, EngineObject? asset)
    {
        if (asset is null && LuaStateHolder.state is { } state)
            Log.Warning($"LuaAsyncLoadResource failed to load: {path}, cb: {state.GetFunctionInfo(function.Ref)}");
        function.CallOnce(asset);
    }

    private static System.Collections.IEnumerator DeliverLater(Action<EngineObject?> deliver, EngineObject? asset)
    {
        yield return Wait.Seconds(_resDelay * (0.5f + 0.5f * Random.Shared.NextSingle()));
        deliver(asset);
    }
}
