using Engine.Assets;

namespace Packer;

/// <summary>A content file on its way into a package or an archive.</summary>
internal sealed class PackingItem
{
    /// <summary>Their files are read by path, so they are packed as they are.</summary>
    private static readonly string[] RawPackages = ["configs", "data", "lua", "shaders"];

    private readonly ContentFile _file;
    private readonly ContentTree _content;
    private readonly bool _isBundle;

    public PackingItem(ContentFile file, ContentTree content)
    {
        (_file, _content) = (file, content);
        _isBundle = !RawPackages.Contains(file.Path[..file.Path.IndexOf('/')]) && AssetKinds.Of(file.Path) is not null && !PackingSettings.Matches(content.Settings.Raw, file.Path);
        Path = TableBuilder.IsTable(file.Path) ? TableBuilder.PackedPath(file.Path) : _isBundle ? BundleBuilder.BundlePath(file.Path) : file.Path;
        string manner = _isBundle ? $"{BundleBuilder.FlagsOf(file, content)}" : TableBuilder.IsTable(file.Path) ? TableBuilder.Fields : "as it is";
        Stamp = $"{Path} {manner} {file.Stamp}";
    }

    /// <summary>By which the game reads it.</summary>
    public string Path { get; }

    /// <summary>Where it lies, for people.</summary>
    public string Source => _file.Info.FullName;

    /// <summary>Bytes.</summary>
    public long Length => _file.Info.Exists ? _file.Info.Length : 0;

    /// <summary>Changes whenever the file would be packed in another way, unless an asset is missing that it refers to.</summary>
    public string Stamp { get; }

    /// <summary>The assets that it refers to; none until it has been converted.</summary>
    public IReadOnlyList<string>? References { get; private set; }

    /// <summary>What the game finds at the path.</summary>
    /// <exception cref="ContentException">The file is damaged, or refers to an asset that is missing.</exception>
    public byte[] Convert() => ContentException.NameDamaged(_file.Path, () =>
    {
        References = [];
        if (TableBuilder.IsTable(_file.Path))
            return TableBuilder.Build(_file);
        if (!_isBundle)
            return _file.Read();
        byte[] bundle = BundleBuilder.Build(_file, _content, out IReadOnlyList<(string, ContentFile Asset)> references);
        References = [.. references.Select(reference => reference.Asset.Path)];
        return bundle;
    });
}
