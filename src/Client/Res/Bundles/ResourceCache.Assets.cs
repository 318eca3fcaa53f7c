using System.Collections;
using System.Text;
using Engine.Assets;
using Engine.Rendering.Materials;

namespace Client.Res.Bundles;

/// <summary>Taking assets out of bundles.</summary>
public sealed partial class ResourceCache
{
    /// <summary>The resources that wait for a tap each while loading is slowed down for debugging.</summary>
    private static readonly string[] SteppedResources = [".png.qvrext", ".tga.qvrext", ".bytes.qvrext", ".mp3.qvrext"];

    private bool _debugLoading;
    private bool _debugStepLatch = true;

    /// <summary>Loads all assets over several frames, and some only after a tap.</summary>
    public static bool debugLoading { get => Instance._debugLoading; set => Instance._debugLoading = value; }

    /// <summary>Cleared by each tap; the load that a tap lets go sets it again.</summary>
    public static bool debugStepLatch { get => Instance._debugStepLatch; set => Instance._debugStepLatch = value; }

    private static string? selectFirstAssetName(ResPack? bundle, string path)
    {
        if (bundle is null)
        {
            Log.Warning($"asset bundle is null: {path}");
            return null;
        }
        IReadOnlyList<string> names = bundle.AssetNames;
        if (names.Count == 0)
        {
            Log.Warning($"selectFirstAssetName: asset bundle has no asset: {path}");
            return null;
        }
        if (names.Count > 1)
        {
            StringBuilder list = new();
            foreach (string name in names)
                list.Append(name).Append('\n');
            Log.Warning($"selectFirstAssetName: asset bundle has more than one assets, count: {names.Count}, path: {path}, assetNames: \n{list}");
        }
        return names[0];
    }

    private static EngineObject? LoadAsset(ResPack? bundle, string path)
    {
        if (selectFirstAssetName(bundle, path) is not { } name)
        {
            Log.Warning($"LoadAsset failed bundle has no asset name: {path}");
            return null;
        }
        EngineObject? asset = bundle!.Load(name);
        if (asset is null)
            Log.Warning($"Failed to Load asset with name '{name}' from: {path}");
        return asset;
    }

    /// <summary>Loads a bundle's asset over several frames.</summary>
    private IEnumerator AsyncAssetLoad(ResPack? bundle, Action<EngineObject?> callback, string path)
    {
        if (_debugLoading && SteppedResources.Any(path.EndsWith))
        {
            while (_debugStepLatch)
                yield return null;
            _debugStepLatch = true;
            Log.Warning(path);
        }
        if (selectFirstAssetName(bundle, path) is not { } name)
        {
            Log.Warning($"Failed to LoadAsync because no asset name: {path}");
            callback(null);
            yield break;
        }
        if (bundle!.LoadAsync(name) is not { } request)
        {
            Log.Warning($"Failed to LoadAsync with name '{name}' from: {path}");
            callback(null);
            yield break;
        }
        while (!request.IsDone)
            yield return null;
        Queue.RunOrQueue(() => // building the asset is the main thread's part, so it needs a place in the frame's budget
        {
            EngineObject? asset = request.Asset;
            if (asset is null)
                Log.Warning($"LoadAsync with name '1' return null:{path}");
            LogLoading($"AsyncLoadAsset finish: {path}@ {Clock.RealTime}");
            callback(asset);
        });
    }

    /// <summary>Whether an entry is a material that still has every texture that its header names.</summary>
    private bool CheckMaterialHasAllTexture(ResourceCacheEntry entry)
    {
        if (entry.Header is not { kind: BundleHeaderReader.MaterialKind } header || entry.GetAsset() is not Material material)
            return false;
        bool hasAll = header.dependencies.All(dependency
            => dependency.propertyName.Length == 0 || material.GetTexture(dependency.propertyName) is not null);
        LogLoading($"Check Material HasAllTexture: {entry.Path}: {hasAll}");
        return hasAll;
    }
}
