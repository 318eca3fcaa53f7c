using Engine.Assets;

namespace Client.Res.Bundles;

/// <summary>Gets a loaded bundle, which it owns from then on. Runs on the main thread, once for each load.</summary>
/// <param name="bundle">None: the load failed.</param>
/// <param name="header">The bundle's header; none when it couldn't be read.</param>
/// <param name="fromFile">Whether the bundle was opened from the split cache, so that its assets are read from disk.</param>
public delegate void BundleLoadedCallback(ResPack? bundle, BundleHeaderReader? header, bool fromFile);
