namespace Client.Res.Bundles;

/// <summary>Who asks the cache for a resource.</summary>
internal enum ResourceRequestKind
{
    /// <summary>A caller that wants the asset.</summary>
    MainAsset = 0,

    /// <summary>A bundle that needs another one open.</summary>
    Dependency = 2,
}
