using Engine.Assets;

namespace Client.Res.Bundles;

/// <summary>What the cache knows about one resource path: its bundle, its header and, weakly, its asset.</summary>
/// <param name="path">Normalised.</param>
internal sealed class ResourceCacheEntry(string path)
{
    private WeakReference<EngineObject>? _asset;
    private bool _isWalked; // the current walk over dependencies is inside this entry

    public string Path => path;

    public ResPack? Bundle { get; private set; }

    /// <summary>None before the first successful load.</summary>
    public BundleHeaderReader? Header { get; private set; }

    /// <summary>The entries that the header lists, in its order.</summary>
    public IReadOnlyList<ResourceCacheEntry> Dependencies { get; private set; } = [];

    /// <summary>Whether the bundle was opened from the split cache.</summary>
    public bool IsLoadedFromFile { get; set; }

    public bool IsLoading { get; set; }

    /// <summary>The requests to answer when the load under way ends, the one that started it first.</summary>
    public List<ResourceRequest> OnLoadFinish { get; private set; } = [];

    /// <summary>How often unfinished requests hold this entry.</summary>
    public int DependedLoadingCount { get; private set; }

    public int LastUseFrame { get; set; }

    /// <summary>The entry's place in the list of recently used ones; in no list when it isn't there.</summary>
    public LinkedListNode<ResourceCacheEntry> Recent => field ??= new(this);

    public EngineObject? GetAsset() => _asset is not null && _asset.TryGetTarget(out EngineObject? asset) && asset.Exists() ? asset : null;

    public EngineObject? GetAssetIfLoaded() => IsLoading ? null : GetAsset();

    public void SetAsset(EngineObject? asset) => _asset = asset is null ? null : new(asset);

    public void SetBundle(ResPack bundle, BundleHeaderReader? header, Func<string, ResourceCacheEntry> findEntry)
    {
        if (Bundle != bundle)
            UnloadBundle();
        Bundle = bundle;
        if (Header == header)
            return;
        Header = header;
        Dependencies = [.. header?.dependencies.Select(dependency => findEntry(dependency.path)) ?? []];
    }

    /// <summary>Frees the bundle; assets made from it stay usable.</summary>
    public void UnloadBundle()
    {
        Bundle?.Unload();
        Bundle = null;
    }

    public void AddDependencyRef() => DependedLoadingCount++;

    public void ReleaseDependencyRef()
    {
        DependedLoadingCount--;
        if (DependedLoadingCount < 0)
        {
            Log.Error("bad dependedLoadingCount, something is wrong");
            DependedLoadingCount = 0;
        }
    }

    /// <summary>Takes the waiting requests out of the entry.</summary>
    public List<ResourceRequest> TakeWaiting()
    {
        List<ResourceRequest> waiting = OnLoadFinish;
        OnLoadFinish = [];
        return waiting;
    }

    /// <summary>Does something with all dependencies, each before its own. Damaged headers may form a circle, which ends where it began.</summary>
    public void ForEachDependency(Action<ResourceCacheEntry> action)
    {
        _isWalked = true;
        foreach (ResourceCacheEntry dependency in Dependencies)
        {
            if (dependency._isWalked)
                continue;
            action(dependency);
            dependency.ForEachDependency(action);
        }
        _isWalked = false;
    }

    /// <summary>Whether this entry's load can't end before another's does.</summary>
    public bool WaitsFor(ResourceCacheEntry other)
    {
        if (this == other)
            return true;
        if (!IsLoading || _isWalked)
            return false;
        _isWalked = true;
        bool waits = Dependencies.Any(dependency => dependency.WaitsFor(other));
        _isWalked = false;
        return waits;
    }
}
