using Client.Core.Threads;
using Engine.Rendering.Materials;

namespace Client.Res.Bundles;

/// <summary>
/// Turns resource paths into assets. A path names a bundle, and the resource is the bundle's first asset; what the bundle
/// needs is loaded first. Everything here belongs to the main thread.
/// </summary>
/// <remarks>
/// Bundles stay open until they are released. Assets are held weakly, so a second request gets the same one as long as
/// anything uses it. Callbacks may run inside the call that made the request.
/// </remarks>
public sealed partial class ResourceCache : WorldSystem<ResourceCache>
{
    /// <summary>What callers do with their assets, such as making objects of them, is spread over frames: so many a frame.</summary>
    private const int MostAnswersAFrame = 2;

    private readonly Dictionary<string, ResourceCacheEntry> _entries = [];
    private readonly TaskQueue _answers = new("AsyncFinishLoading");
    private int _loadingCount;

    public ResourceCache()
    {
        _answers.SetActionCountLimit(MostAnswersAFrame);
        Queue.StartRoutine(SweepForEver());
    }

    private static TaskQueue Queue => BundleFileLoader.GetTaskQueue();

    /// <summary>Whether a caller waits for an answer.</summary>
    public static bool IsLoading() => Instance._loadingCount > 0;

    /// <summary>The one form of a resource path: lower case, forward slashes.</summary>
    public static string NormalizePath(string path) => path.ToLowerInvariant().Replace('\\', '/');

    /// <summary>Loads a resource and keeps its bundle open.</summary>
    /// <param name="path">The resource.</param>
    /// <param name="syncIO">Reads files inside this call.</param>
    /// <param name="createImmediate">Creates also big bundles in one go.</param>
    /// <param name="callback">Gets the asset, or none when it can't be loaded.</param>
    public static void LoadAsync(string path, bool syncIO, bool createImmediate, Action<EngineObject?> callback)
        => Instance.Load(path, syncIO, createImmediate, callback);

    /// <summary>Loads a resource whose bundle the next release of delayed bundles closes.</summary>
    public static void AsyncLoadAndUnloadBundle(string path, bool syncIO, bool createImmediate, Action<EngineObject?> callback)
    {
        ResourceCache cache = Instance;
        path = NormalizePath(RequirePath(path));
        cache.Load(path, syncIO, createImmediate, asset =>
        {
            cache.QueueBundleRelease(path);
            callback(asset);
        });
    }

    /// <summary>Loads a resource inside this call; none also when it is being loaded already.</summary>
    public static EngineObject? LoadSync(string path)
    {
        ResourceCache cache = Instance;
        EngineObject? result = null;
        float start = Clock.RealTime;
        cache.RequestLoad(new(NormalizePath(RequirePath(path)), ResourceRequestKind.MainAsset, asset => result = asset)
        {
            SyncIO = true,
            CreateImmediate = true,
        });
        cache.LogSyncLoad(path, Clock.RealTime - start);
        return result;
    }

    /// <summary>Loads a resource inside this call; the next release of delayed bundles closes its bundle.</summary>
    public static EngineObject? LoadSyncAndUnloadBundle(string path)
    {
        path = NormalizePath(RequirePath(path));
        EngineObject? asset = LoadSync(path);
        Instance.QueueBundleRelease(path);
        return asset;
    }

    public override void ShutDown()
    {
        foreach (ResourceCacheEntry entry in _entries.Values)
            entry.UnloadBundle();
    }

    private static string RequirePath(string path)
        => path ?? throw new ArgumentNullException(nameof(path)); // scripts pass what they have

    private void Load(string path, bool syncIO, bool createImmediate, Action<EngineObject?> callback)
    {
        string normalized = NormalizePath(RequirePath(path));
        if (GetCachedAsset(normalized) is { } asset)
        {
            TouchEntry(_entries[normalized]);
            LogLoading($"AsyncLoad: {path} (cached)");
            InvokeLoadCallback(normalized, callback, asset);
            return;
        }
        RequestLoad(new(normalized, ResourceRequestKind.MainAsset, callback)
        {
            IsAsync = true,
            SyncIO = syncIO,
            CreateImmediate = createImmediate,
        });
    }

    /// <summary>A living asset that needs no loading at all; none otherwise.</summary>
    private EngineObject? GetCachedAsset(string path)
    {
        if (!_entries.TryGetValue(path, out ResourceCacheEntry? entry) || entry.GetAssetIfLoaded() is not { } asset)
            return null;
        return asset is not Material || CheckMaterialHasAllTexture(entry) ? asset : null;
    }

    private ResourceCacheEntry EntryOf(string path)
    {
        if (!_entries.TryGetValue(path, out ResourceCacheEntry? entry))
            _entries.Add(path, entry = new(path));
        return entry;
    }
}
