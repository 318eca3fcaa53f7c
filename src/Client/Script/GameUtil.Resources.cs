/*
 * Lets scripts load resources and tune how loading runs, mostly by passing calls on to
 * ResourceCache, BundleFileLoader and FileLoader. The state kept here is the two defaults for
 * loads that leave their mode open and an artificial delay; AsyncLoad reads all three, SyncLoad
 * none of them. AsyncLoad wraps the script's function in an answer callback, hands that to
 * ResourceCache, and ends in Deliver, at once or after the delay. SyncLoad returns the asset
 * directly.
 */
using Client.Core;
using Client.Lua;
using Client.Res.Bundles;
using Client.Res.Files;
using Client.Settings;
using Engine.Rendering.Textures;

namespace Client.Script;

/// <summary>Loading resources, and tuning the loaders.</summary>
public static partial class GameUtil
{
    private static readonly Func<EngineObject, bool> IsTexture = static asset => asset is Texture;

    // How resources load for scripts that don't say.
    private static readonly PerWorld<bool> ReadsInMainThread = new(), CreatesInOneGo = new();

    /// <summary>Makes loading as slow as on a poor device; maybe also for answers that come inside the call.</summary>
    private static readonly PerWorld<(float Seconds, bool IsForAll)> ResDelay = new();

    /// <summary>
    /// Sets what AsyncLoad takes for syncIO when a script leaves it nil. It is read when a load is
    /// asked for, so a change leaves earlier requests as they were.
    /// </summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetDefaultSyncIO(bool isOn) => ReadsInMainThread.Value = isOn;

    /// <summary>
    /// Sets what AsyncLoad takes for createImmediate when a script leaves it nil; a value given
    /// with the call wins.
    /// </summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetDefaultCreateImmidiate(bool isOn) => CreatesInOneGo.Value = isOn;

    /// <summary>Seconds of each frame that loading may take.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetLoadTimeLimit(float seconds) => BundleFileLoader.SetLoadTimeLimit(seconds);

    [ScriptFunction(IsLenient = true)]
    public static void SetLoadCountLimit(int count) => BundleFileLoader.SetLoadCountLimit(count);

    [ScriptFunction(IsLenient = true)]
    public static void SetCreateImmidiateThreshold(int bytes) => BundleFileLoader.SetCreateImmediateThreshold(bytes);

    /// <summary>
    /// Zero seconds turns the delay off for later loads. isForAll decides whether answers that
    /// arrive before AsyncLoad returns are held back too.
    /// </summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetResDelay(float seconds, bool isForAll) => ResDelay.Value = (seconds, isForAll);

    [ScriptFunction]
    public static (float Seconds, bool IsForAll) GetResDelay() => ResDelay.Value;

    /// <summary>Loads a resource; the function gets it, or nil.</summary>
    [ScriptFunction]
    public static void AsyncLoad(
        [ArgumentError("LuaAsyncLoadResource: first param must be string")] string path,
        [ArgumentError("LuaAsyncLoadResource: second param must be function")] LuaFunctionRef loaded,
        bool releases = true, bool? syncIO = null, bool? createImmediate = null)
    {
        if (path.Length == 0)
        {
            // An empty path ends here with the function let go uncalled, so the script gets no
            // answer, not even nil.
            loaded.Release();
            Log.Warning("load res name = empty");
            return;
        }
        // The lambda below captures this variable, not its value, so it sees the change to false
        // once the loader has returned.
        bool isInsideCall = true;
        Action<EngineObject?> deliver = asset => Deliver(loaded, path, asset);
        // Whether to delay at all is settled now, but the length and IsForAll are read again when
        // the answer comes. The wait is a random half to whole of the set time: with 2 seconds, 2
        // * (0.5 to 1.0) gives 1 to 2 seconds, so that answers don't all arrive in step.
        Action<EngineObject?> answer = ResDelay.Value.Seconds == 0f ? deliver : asset =>
        {
            if (isInsideCall && !ResDelay.Value.IsForAll)
                deliver(asset);
            else
                ClientHost.Instance.StartRoutine(Wait.Then(ResDelay.Value.Seconds * (0.5f + 0.5f * Random.Shared.NextSingle()), () => deliver(asset)));
        };
        if (releases)
            ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO ?? ReadsInMainThread.Value, createImmediate ?? CreatesInOneGo.Value, answer);
        else
            ResourceCache.LoadAsync(path, syncIO ?? ReadsInMainThread.Value, createImmediate ?? CreatesInOneGo.Value, answer);
        // Must stay behind the loader call: an answer from here on counts as a late one and is
        // delayed even when IsForAll is false.
        isInsideCall = false;
    }

    /// <summary>Loads a resource inside the call; nil when it can't be loaded or is being loaded.</summary>
    [ScriptFunction(IsLenient = true)]
    public static EngineObject? SyncLoad(string? path, bool releases = true)
    {
        // Null raises a Lua error, while an empty path is only logged and still goes to the
        // loader.
        if (path is null)
        {
            Log.Warning("load res name = empty@@@@@");
            throw LuaArgument.Wrong("LuaSyncLoadResource: first param must be string");
        }
        if (path.Length == 0)
            Log.Warning("load res name = empty>>>>>>>>>>>>>>>>>>>>>>>>>>");
        EngineObject? asset = releases ? ResourceCache.LoadSyncAndUnloadBundle(path) : ResourceCache.LoadSync(path);
        // A failed load is no error for the script: it is logged and comes back as nil, which the
        // caller has to check.
        if (asset is null)
            Log.Warning($"LuaSyncLoadResource failed to load: {path}");
        return asset;
    }

    /// <summary>Loads nothing; scripts use <see cref="AsyncLoad"/>.</summary>
    [ScriptFunction]
    public static void LoadAsset() { }

    [ScriptFunction]
    public static void PrintResourceCache() => ResourceCache.PrintCachedBundles();

    [ScriptFunction]
    public static void ClearResourceCache() => ResourceCache.Clear();

    [ScriptFunction]
    public static void ReleaseDelayCacheBundle() => ResourceCache.Instance.ReleaseDelayCacheBundle();

    /// <summary>
    /// Counts through the IsTexture filter, so subclasses such as Texture2D are included.
    /// </summary>
    [ScriptFunction]
    public static int getTextureAssetCacheCount() => ResourceCache.CountCachedAssets(IsTexture);

    [ScriptFunction(IsLenient = true)]
    public static void EnableResLog(bool isOn, bool echoes) => ResourceCache.EnableResLog(isOn, echoes);

    [ScriptFunction]
    public static string GetResLog() => ResourceCache.GetResLog();

    /// <summary>
    /// Shares one setting with SetFileLoaderHighPriority: true gives level 1, false gives 2, and
    /// level 3 can be reached only through the other function.
    /// </summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetFileLoaderLowPriority(bool isLow) => FileLoader.SetThreadPriority(isLow ? 1 : 2);

    /// <summary>
    /// Maps 0 to 1 and 1 to 2; any other number, negative ones too, gives 3.
    /// </summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetFileLoaderHighPriority(int level) => FileLoader.SetThreadPriority(level switch { 0 => 1, 1 => 2, _ => 3 });

    [ScriptFunction(IsLenient = true)]
    public static void SetFileLoaderPriorityForMap(int priority) => FileLoader.SetThreadPriorityForMap(priority);

    [ScriptFunction(IsLenient = true)]
    public static void EnableIOLog(bool isOn) => FileLoader.EnableLog(isOn);

    [ScriptFunction]
    public static string GetIOLog() => FileLoader.GetLog();

    /// <summary>Makes a picture with transparency from one without and a list of alpha values; nil when they don't fit.</summary>
    [ScriptFunction(IsLenient = true)]
    public static Texture2D? GenAlphaTexFromJPG(object? picture, object? alpha)
    {
        return CommonUtil.GenAlphaTexFromJPG(BytesOf(picture, 1), BytesOf(alpha, 2));

        // Plain Lua values and nil become null and go on to CommonUtil, while any other object
        // than a ByteArray raises an error that names the parameter by its index.
        static byte[]? BytesOf(object? argument, int index) => argument switch
        {
            ByteArray bytes => bytes.Bytes,
            null or double or string or bool => null,
            _ => throw new LuaException($"GenAlphaTexFromJPG: param {index} must be ByteArray"),
        };
    }

    /// <summary>Ends the game's run from the next frame on and frees everything.</summary>
    [ScriptFunction]
    public static void ReleaseAll() => ClientHost.SetReleaseAllFlag();

    /// <summary>
    /// Calls the script's function with the asset, or with null after a failure. The warning names
    /// the function through the Lua state, so it is left out when there is no state; the call is
    /// made either way.
    /// </summary>
    private static void Deliver(LuaFunctionRef loaded, string path, EngineObject? asset)
    {
        if (asset is null && LuaStateHolder.state is { } state)
            Log.Warning($"LuaAsyncLoadResource failed to load: {path}, cb: {state.GetFunctionInfo(loaded.Ref)}");
        loaded.CallOnce(asset);
    }
}
