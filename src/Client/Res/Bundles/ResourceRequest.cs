namespace Client.Res.Bundles;

/// <summary>One request to the resource cache, a caller's or that of a bundle for something it needs, until it is answered.</summary>
/// <param name="path">Normalised.</param>
/// <param name="callback">Gets the asset or none, exactly once.</param>
internal sealed class ResourceRequest(string path, ResourceRequestKind kind, Action<EngineObject?> callback)
{
    /// <summary>What a caller's request holds back from being released until it is answered: its resource and all that needs.</summary>
    private readonly List<ResourceCacheEntry> _held = [];

    public string Path => path;

    public ResourceRequestKind Kind => kind;

    public Action<EngineObject?> Callback => callback;

    /// <summary>Off: everything happens inside the caller's call.</summary>
    public bool IsAsync { get; init; }

    /// <summary>Reads files on the main thread.</summary>
    public bool SyncIO { get; init; }

    /// <summary>Creates big bundles in one go too.</summary>
    public bool CreateImmediate { get; init; }

    /// <summary>The request whose bundle needs this one; none for a caller's.</summary>
    public ResourceRequest? Parent { get; init; }

    /// <summary>In seconds of real time.</summary>
    public float StartTime { get; } = Clock.RealTime;

    /// <summary>The resource; set once the request is taken up.</summary>
    public ResourceCacheEntry? Entry { get; set; }

    /// <summary>The assets of the dependencies. The cache holds assets only weakly, and they must last until the asset that uses them is made.</summary>
    public EngineObject?[] Needed { get; set; } = [];

    private ResourceRequest Root
    {
        get
        {
            ResourceRequest root = this;
            while (root.Parent is { } parent)
                root = parent;
            return root;
        }
    }

    /// <summary>Holds a resource until the caller's request is answered.</summary>
    public void Hold(ResourceCacheEntry entry)
    {
        entry.AddDependencyRef();
        Root._held.Add(entry);
    }

    public void ReleaseHeld()
    {
        foreach (ResourceCacheEntry entry in _held)
            entry.ReleaseDependencyRef();
        _held.Clear();
    }
}
