using System.Collections;
using Client.Lua;
using Client.Res.Bundles;
using Client.Settings;
using Engine.Assets;
using Engine.Device;
using Engine.WKit.Panels;

namespace Client.Script;

/// <summary>Freeing assets that nothing uses any more.</summary>
public static partial class GameUtil
{
    /// <summary>Frees unused assets once no load is under way, while new loads wait. The last argument, if a function, is called afterwards.</summary>
    [ScriptFunction]
    public static void UnloadUnusedAssets(nint L)
    {
        Log.Warning("UnloadUnusedAssets + now !!!!!!!!!!!!!!!!");
        LogUnloadStep(1);
        LuaFunctionRef? done = LuaFunctionRef.FromArgument(L, Math.Max(LuaNativeApi.lua_gettop(L), 1)); // there is no index 0
        ClientHost.Instance.StartRoutine(UnloadInSteps(done));
    }

    /// <summary>Destroys the toolkit's stored draw calls but for some.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void UIReleaseInactive(int kept) => WKDrawCall.ReleaseInactive(kept);

    private static IEnumerator UnloadInSteps(LuaFunctionRef? done)
    {
        LogUnloadStep(2);
        while (ResourceCache.IsLoading())
            yield return null;
        LogUnloadStep(3);
        ResourceCache.PauseAsyncLoading();
        yield return null; // what this frame has destroyed is used until its end
        yield return UnusedAssets.Unload();
        LogUnloadStep(4);
        ResourceCache.ResumeAsyncLoading();
        done?.CallOnce();
        yield return null; // textures go with the next picture
        NativeHeap.GiveBack();
    }

    private static void LogUnloadStep(int step) => Log.Info($"UnloadUnusedAssets step {step}: {DateTime.Now:G}");
}
