namespace Engine.Assets;

/// <summary>How one kind of file becomes an asset.</summary>
/// <param name="Read">Makes the asset; none, or an exception, when the content is damaged.</param>
/// <param name="OnAnyThread">Whether reading needs neither the main thread nor other assets. Such assets load beside the running game.</param>
/// <param name="Prepare">What another thread can do beforehand with the bytes of an asset that is read on the main thread; none: nothing.</param>
public sealed record AssetKind(Func<AssetContent, EngineObject?> Read, bool OnAnyThread = false, Action<ReadOnlySpan<byte>>? Prepare = null);
