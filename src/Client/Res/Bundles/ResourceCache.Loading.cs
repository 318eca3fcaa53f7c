/*
 * Carries a request from path to answer. RequestLoad starts it at once, through the queue or after
 * a pause; AsyncLoadOrResolveResource then answers from the cache, joins a load of the same entry,
 * or opens the bundle. OnBundleLoaded sends the dependencies through RequestLoad again, and
 * AssetStep ends in FinishLoading, which answers all that waited. IsLoading and OnLoadFinish let
 * one load serve many requests; a request without a Parent is a caller's own.
 */
using System.Collections;
using Engine.Assets;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.Res.Bundles;

/// <summary>The way of a request: its entry, the bundle, what that needs, the asset, the answer.</summary>
public sealed partial class ResourceCache
{
    private void RequestLoad(ResourceRequest request)
    {
        // AnswerNow takes the count back under the same test, so a caller's request counts as
        // loading also while it is queued or paused.
        if (request.Parent is null)
            _loadingCount++;
        if (!request.IsAsync)
            AsyncLoadOrResolveResource(request);
        else if (_pauseCount > 0)
            Queue.AddCoroutine(WaitWhilePaused(request));
        else
            Queue.RunOrQueue(() => AsyncLoadOrResolveResource(request));
    }

    /// <summary>
    /// Asynchronous dependencies can come here too, so a pause may hold up a load halfway;
    /// synchronous requests never do.
    /// </summary>
    private IEnumerator WaitWhilePaused(ResourceRequest request)
    {
        while (_pauseCount > 0)
            yield return null;
        AsyncLoadOrResolveResource(request);
    }

    private void AsyncLoadOrResolveResource(ResourceRequest request)
    {
        ResourceCacheEntry entry = request.Entry ??= EntryOf(request.Path);
        // Joining the list here would leave two loads waiting for each other: A needs B, and B
        // asks for A while A still waits for B. B gets null for A instead and goes on without it.
        if (entry.IsLoading && request.Parent is { } parent && entry.WaitsFor(parent.Entry!))
        {
            Log.Warning($"the bundle {request.Path} needs itself through {parent.Path}");
            Answer(request, null);
            return;
        }
        request.Hold(entry);
        if (entry.IsLoading)
        {
            entry.OnLoadFinish.Add(request);
            return;
        }
        if (entry.GetAsset() is { } cached && MayAnswerFromCache(request, entry, cached))
        {
            entry.ForEachDependency(request.Hold);
            Answer(request, cached);
            return;
        }

        // Set before loading starts, since a synchronous load can finish inside the call. The
        // request that loads comes first in the list, which FinishLoading relies on.
        entry.IsLoading = true;
        entry.OnLoadFinish.Add(request);
        // The bundle is open, but its asset is gone or unfit for this request, so only the steps
        // after opening are repeated.
        if (entry.Bundle is { } open)
        {
            OnBundleLoaded(request, isFresh: false, open, entry.Header, entry.IsLoadedFromFile);
            return;
        }
        LogLoading($"LoadResPack begin: {request.Path}@ {Clock.RealTime}");
        if (request.IsAsync)
            BundleFileLoader.LoadBundleAsync(request.Path, request.SyncIO, request.CreateImmediate, OnLoaded);
        else
            BundleFileLoader.LoadBundleSync(request.Path, OnLoaded);

        void OnLoaded(ResPack? bundle, BundleHeaderReader? header, bool fromFile)
        {
            entry.IsLoadedFromFile = fromFile;
            LogLoading($"LoadResPack finish: {request.Path}@ {Clock.RealTime}");
            OnBundleLoaded(request, isFresh: true, bundle, header, fromFile);
        }
    }

    /// <summary>A caller needs the asset, a dependent bundle needs the open bundle too; materials must have their textures.</summary>
    private bool MayAnswerFromCache(ResourceRequest request, ResourceCacheEntry entry, EngineObject asset)
        => (request.Kind == ResourceRequestKind.MainAsset && (asset is not Material || CheckMaterialHasAllTexture(entry)))
            || (entry.Bundle is not null && (CheckMaterialHasAllTexture(entry) || _dontReleasePaths.Contains(entry.Path)));

    private void OnBundleLoaded(ResourceRequest request, bool isFresh, ResPack? bundle, BundleHeaderReader? header, bool fromFile)
    {
        ResourceCacheEntry entry = request.Entry!;
        if (bundle is null)
        {
            Log.Warning($"Failed to load respack file: {request.Path}");
            entry.SetAsset(null);
            FinishLoading(entry, null);
            return;
        }
        entry.SetBundle(bundle, header, EntryOf);
        ListAsRecent(entry);
        AssetStep step = new(this, request, isFresh, fromFile);
        if (entry.Dependencies.Count == 0)
            step.OnDependenciesDone(null);
        else
            RequestDependencies(request, header!, step);
    }

    /// <summary>Requests what a bundle needs. Answers may come inside the loop; the asset follows the last one.</summary>
    private void RequestDependencies(ResourceRequest request, BundleHeaderReader header, AssetStep step)
    {
        bool isMaterial = header.kind == BundleHeaderReader.MaterialKind;
        // Holds the full number before the loop, so that answers inside it can't reach zero early:
        // with three dependencies it goes 3, 2, 1, 0, and only the last answer runs the step.
        int remaining = header.dependencies.Length;
        IReadOnlyList<ResourceCacheEntry> entries = request.Entry!.Dependencies;
        request.Needed = new EngineObject?[remaining];
        for (int i = 0; i < header.dependencies.Length; i++)
        {
            // The loop has one i for all answers, and it has moved on when a late one arrives, so
            // each keeps its own copy.
            int index = i;
            DependencyEntry dependency = header.dependencies[i];
            bool isTexture = isMaterial && dependency.propertyName.Length > 0;
            RequestLoad(new(dependency.path, isTexture ? ResourceRequestKind.MainAsset : ResourceRequestKind.Dependency, OnAnswer)
            {
                IsAsync = request.IsAsync,
                SyncIO = request.SyncIO,
                CreateImmediate = request.CreateImmediate,
                Parent = request,
                Entry = entries[i],
            });

            void OnAnswer(EngineObject? asset)
            {
                if (asset is null)
                    Log.Warning($"Failed to resolve dependency when loading {request.Path}");
                if (isTexture && asset is not Texture)
                    Log.Error($"Failed to load texture bundle: {dependency.path} for material: {request.Path}");
                request.Needed[index] = asset;
                if (--remaining > 0)
                    return;
                if (isMaterial)
                    step.OnTexturesDone(header);
                else
                    step.OnDependenciesDone(null);
            }
        }
    }

    private void FinishLoading(ResourceCacheEntry entry, EngineObject? asset)
    {
        // Cleared before any answer, as a callback may request the same path again and must not
        // join a list already taken.
        entry.IsLoading = false;
        List<ResourceRequest> waiting = entry.TakeWaiting();
        foreach (ResourceRequest late in waiting.Skip(1)) // the first one requested the dependencies itself
            entry.ForEachDependency(late.Hold);
        foreach (ResourceRequest request in waiting)
            Answer(request, asset);
    }

    private void Answer(ResourceRequest request, EngineObject? asset)
    {
        // Only callers' asynchronous answers share the limit of two a frame. The others run at
        // once: LoadSync must have its result when it returns.
        if (request is { Parent: null, IsAsync: true })
            _answers.RunOrQueue(() => AnswerNow(request, asset));
        else
            AnswerNow(request, asset);
    }

    private void AnswerNow(ResourceRequest request, EngineObject? asset)
    {
        if (request.Parent is null)
        {
            // Holds end before the callback, because that of AsyncLoadAndUnloadBundle offers the
            // bundle for release, and QueueBundleRelease passes over entries that a load still
            // depends on.
            request.ReleaseHeld();
            TouchEntry(request.Entry!);
            _loadingCount--;
            if (request.IsAsync)
                _totalAsyncLoadTime += Clock.RealTime - request.StartTime;
        }
        InvokeLoadCallback(request.Path, request.Callback, asset);
    }

    private static void InvokeLoadCallback(string path, Action<EngineObject?> callback, EngineObject? asset)
    {
        // An exception from a caller stops here, so the other requests in FinishLoading's loop
        // still get their answers.
        try
        {
            callback(asset);
        }
        catch (Exception error)
        {
            Log.Warning($"Failed to invoke callback when loading: {path}");
            Log.Exception(error);
        }
    }
}
