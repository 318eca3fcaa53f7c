using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.Res.Bundles;

public sealed partial class ResourceCache
{
    /// <summary>The last part of a load: takes the resource out of its bundle once everything that it needs is there.</summary>
    private sealed class AssetStep(ResourceCache cache, ResourceRequest request, bool isFresh, bool fromFile)
    {
        private readonly ResourceCacheEntry _entry = request.Entry!;

        /// <summary>Whether the caller leaves the game time to go on: pictures, sounds and the like are then decoded beside it.</summary>
        private readonly bool _isUnhurried = request is { IsAsync: true, SyncIO: false, CreateImmediate: false };

        /// <summary>Makes a material and gives it its textures.</summary>
        public void OnTexturesDone(BundleHeaderReader header)
        {
            var material = LoadAsset(_entry.Bundle, request.Path) as Material;
            if (material is null)
            {
                Log.Warning($"failed to load material bundle: {request.Path}");
            }
            else
            {
                for (int i = 0; i < header.dependencies.Length; i++)
                {
                    if (header.dependencies[i].propertyName is { Length: > 0 } property)
                        material.SetTexture(property, request.Needed[i] as Texture);
                }
            }
            OnDependenciesDone(material);
        }

        /// <param name="result">The asset, if it has been made already.</param>
        public void OnDependenciesDone(EngineObject? result)
        {
            if (_entry.Bundle is null)
                Log.Warning($"asset bundle is null when loading asset: {request.Path}");
            if (result is null && !isFresh && _entry.GetAsset() is { } living && living is not Material)
                result = living;
            if (result is not null)
            {
                OnAssetReady(result);
            }
            else if (fromFile || debugLoading || _isUnhurried)
            {
                Queue.AddCoroutine(cache.AsyncAssetLoad(_entry.Bundle, OnAssetReady, request.Path));
            }
            else
            {
                EngineObject? asset = LoadAsset(_entry.Bundle, request.Path);
                cache.LogLoading($"ResPack.Load finish: {request.Path}@ {Clock.RealTime}");
                OnAssetReady(asset);
            }
        }

        private void OnAssetReady(EngineObject? asset)
        {
            if (asset is null && fromFile)
            {
                ReadOriginal();
                return;
            }
            if (asset is null)
                Log.Error($"Failed to load main asset of: {request.Path}");
            bool hadAsset = _entry.GetAsset() is not null;
            _entry.SetAsset(asset);
            if (asset is not null && !hadAsset && cache.IsNeverRelease(_entry))
                cache._keptAssets.Add(asset);
            cache.LogLoading($"LoadAsset finish: {request.Path}@ {Clock.RealTime}");
            request.Needed = [];
            cache.FinishLoading(_entry, asset);
        }

        /// <summary>Begins anew with the package: only the copy on disk may be damaged.</summary>
        private void ReadOriginal()
        {
            Log.Warning($"the copy of {request.Path} is damaged; reading its package again");
            _entry.UnloadBundle();
            _entry.IsLoadedFromFile = false;
            BundleFileLoader.DeleteSplit(request.Path);
            BundleFileLoader.LoadBundleSync(
                request.Path, (bundle, header, fromFile) => cache.OnBundleLoaded(request, isFresh: true, bundle, header, fromFile));
        }
    }
}
