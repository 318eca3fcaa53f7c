using System.Collections.Concurrent;
using System.IO.Hashing;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine.Assets;

/// <summary>An open pack of assets. Assets refer to others by name, in their own pack or in any that is open.</summary>
/// <remarks>Unloading it frees the pack's bytes; assets made from it stay usable. Opened again, it makes new assets.</remarks>
public sealed class ResPack
{
    /// <summary>Makes assets beside the game, but leaves it the processors that it needs itself.</summary>
    private static readonly TaskFactory Workers = new(
        new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(Environment.ProcessorCount - 2, 1)).ConcurrentScheduler);

    private readonly IPackSource _source;
    private readonly Dictionary<string, PackedAsset> _assets = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> _names = [];
    private readonly OpenPacks _others = World.OfThread?.System<OpenPacks>() ?? new();
    private bool _isOpen = true;

    /// <exception cref="InvalidDataException">The pack is damaged.</exception>
    /// <exception cref="IOException">The source can't be read.</exception>
    private ResPack(IPackSource source)
    {
        _source = source;
        ReadIndex();
        foreach (string name in _names)
            _others.Homes[name] = this;
    }

    /// <summary>In the order in which the assets were packed.</summary>
    public IReadOnlyList<string> AssetNames => _names;

    /// <summary>Opens a pack that lies in memory; none when it is damaged, which is logged.</summary>
    public static ResPack? CreateFromMemoryImmediate(byte[] bytes) => CreateFromMemoryImmediate(new MemoryStream(bytes, writable: false));

    /// <param name="stream">Stands at the start of the pack, which fills the rest. It belongs to the pack.</param>
    public static ResPack? CreateFromMemoryImmediate(Stream stream) => Open(() => new StreamSource(stream), "a pack in memory");

    /// <summary>Opens a pack that lies in memory beside the running game.</summary>
    /// <param name="stream">Stands at the start of the pack, which fills the rest. It belongs to the pack.</param>
    public static ResPackRequest CreateFromStream(Stream stream) => new(Task.Run(() => CreateFromMemoryImmediate(stream)));

    /// <summary>Opens a pack file; its assets are read from it when they are loaded. None when it is damaged, which is logged.</summary>
    public static ResPack? CreateFromFile(string path) => Open(() => new FileSource(path), path);

    /// <summary>An asset by name, loaded at once; none when the pack lacks it or it is damaged, which is logged.</summary>
    public EngineObject? Load(string name)
    {
        MainThread.Assert();
        if (Find(name) is not { } asset)
            return null;
        return asset.Living ?? asset.Keep(Build(asset, ReadBytes(asset)));
    }

    /// <summary>Loads an asset beside the running game; none when the pack lacks it.</summary>
    public AssetRequest? LoadAsync(string name)
    {
        MainThread.Assert();
        if (Find(name) is not { } asset)
            return null;
        if (asset.Living is { } living)
            return new(Task.FromResult<Func<EngineObject?>>(() => living));
        if (asset.Kind is { OnAnyThread: false, Prepare: null } && _source is StreamSource) // nothing to do beside
            return new(Task.FromResult<Func<EngineObject?>>(() => Load(name)));
        return new(Workers.StartNew<Func<EngineObject?>>(() =>
        {
            NativeBytes? bytes = ReadBytes(asset);
            if (bytes is not null)
                asset.Kind.Prepare?.Invoke(bytes.GetSpan());
            if (!asset.Kind.OnAnyThread)
                return () => asset.Living ?? asset.Keep(Build(asset, bytes));
            EngineObject? built = Build(asset, bytes);
            return () => asset.Living ?? asset.Keep(built);
        }));
    }

    /// <summary>Closes the pack and frees its memory. Harmless when repeated.</summary>
    public void Unload()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        foreach (string name in _names)
            _others.Homes.TryRemove(KeyValuePair.Create(name, this));
        _source.Dispose();
    }

    private static ResPack? Open(Func<IPackSource> open, string name)
    {
        IPackSource? source = null;
        try
        {
            return new(source = open());
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            source?.Dispose();
            Log.Warning($"{name} can't be opened: {error.Message}");
            return null;
        }
    }

    private PackedAsset? Find(string name) => _isOpen ? _assets.GetValueOrDefault(name) : null;

    /// <summary>Finds what an asset of this pack refers to.</summary>
    private EngineObject? FindReferred(string path, Type type)
    {
        ResPack? home = _assets.ContainsKey(path) ? this : _others.Homes.GetValueOrDefault(path);
        return home is null ? BuiltInResources.Load(path, type) : AssetKinds.As(home.Load(path), type);
    }

    /// <summary>An asset's bytes, for <see cref="Build"/>; none when they are damaged, which is logged.</summary>
    private NativeBytes? ReadBytes(PackedAsset asset)
    {
        NativeBytes bytes = new(asset.Length);
        try
        {
            _source.Read(asset.Start, bytes.GetSpan());
            if (XxHash3.HashToUInt64(bytes.GetSpan()) == asset.Checksum)
                return bytes;
            Log.Error($"the asset {asset.Name} is damaged: its checksum is wrong");
        }
        catch (IOException error)
        {
            Log.Error($"the asset {asset.Name} can't be read: {error.Message}");
        }
        catch (ObjectDisposedException) // as when the game ends while it loads
        {
            Log.Info($"the asset {asset.Name} isn't read: its pack has been closed");
        }
        return null;
    }

    /// <summary>Makes an asset and frees its bytes.</summary>
    private EngineObject? Build(PackedAsset asset, NativeBytes? bytes)
    {
        using (bytes)
            return bytes is null ? null : Build(asset, new AssetContent(asset.Name, bytes.Memory, FindReferred));
    }

    private static EngineObject? Build(PackedAsset asset, AssetContent content)
    {
        if (asset.Kind.OnAnyThread) // such assets refer to no others
            return AssetKinds.Read(asset.Kind, content);
        if (asset.IsBeingBuilt)
        {
            Log.Error($"the asset {asset.Name} refers to itself");
            return null;
        }
        asset.IsBeingBuilt = true;
        EngineObject? built = AssetKinds.Read(asset.Kind, content);
        asset.IsBeingBuilt = false;
        return built;
    }

    private void ReadIndex()
    {
        int headerLength = Unsafe.SizeOf<ResPackFormat.Header>(), entryLength = Unsafe.SizeOf<ResPackFormat.Entry>();
        if (_source.Length < headerLength)
            throw new InvalidDataException("it is too short for a pack");
        Span<byte> start = stackalloc byte[headerLength];
        _source.Read(0, start);
        ResPackFormat.Header header = MemoryMarshal.Read<ResPackFormat.Header>(start);
        if (header.Magic != ResPackFormat.Magic || header.Version != ResPackFormat.Version)
            throw new InvalidDataException("it is no pack of this version");
        long contentStart = headerLength + (long)header.Count * entryLength + header.NameBytes;
        if (header.Length != _source.Length || header.Count < 0 || header.NameBytes < 0 || contentStart > Math.Min(header.Length, int.MaxValue))
            throw new InvalidDataException("it is cut off or has a wild header");
        byte[] index = new byte[contentStart - headerLength];
        _source.Read(headerLength, index);
        if (XxHash3.HashToUInt64(index) != header.IndexChecksum)
            throw new InvalidDataException("its index is damaged");

        ReadOnlySpan<byte> names = index.AsSpan(header.Count * entryLength);
        foreach (ResPackFormat.Entry entry in MemoryMarshal.Cast<byte, ResPackFormat.Entry>(index.AsSpan(0, header.Count * entryLength)))
        {
            if (entry.NameLength < 0 || entry.NameLength > names.Length
                || entry.Length < 0 || entry.Start < contentStart || entry.Start > header.Length - entry.Length)
                throw new InvalidDataException("its index is wild");
            string name = Encoding.UTF8.GetString(names[..entry.NameLength]);
            names = names[entry.NameLength..];
            AssetKind kind = AssetKinds.Of(name) ?? throw new InvalidDataException($"{name} is of an unknown kind");
            _assets[name] = new(name, kind, entry.Start, entry.Length, entry.Checksum);
            _names.Add(name);
        }
    }

    private sealed record PackedAsset(string Name, AssetKind Kind, long Start, int Length, ulong Checksum)
    {
        private WeakReference<EngineObject>? _asset;

        public bool IsBeingBuilt { get; set; }

        /// <summary>The asset made earlier, while something still refers to it.</summary>
        public EngineObject? Living => _asset is not null && _asset.TryGetTarget(out EngineObject? asset) && asset.Exists() ? asset : null;

        public EngineObject? Keep(EngineObject? asset)
        {
            _asset = asset is null ? null : new(asset);
            return asset;
        }
    }

    /// <summary>The packs that are open in a world. What it hasn't closed by its end is closed then.</summary>
    private sealed class OpenPacks : WorldSystem
    {
        /// <summary>By the names of their assets.</summary>
        public readonly ConcurrentDictionary<string, ResPack> Homes = new(StringComparer.OrdinalIgnoreCase);

        public override void ShutDown()
        {
            foreach (ResPack pack in Homes.Values.Distinct())
                pack.Unload();
        }
    }
}
