namespace Packer;

/// <summary>What a package or an archive is made of, and which of that is the same as at the last time.</summary>
internal sealed class PackingList
{
    private const char Separator = '\t';

    private readonly ContentTree _content;
    private readonly MadeFile _made;

    /// <summary>What each file of the last time refers to, by its stamp. Nothing is left of a package that somebody has touched since.</summary>
    private readonly Dictionary<string, string[]> _former = [];

    private readonly bool _isMade;

    /// <param name="mistakes">Hears of files that are the same asset. Only the first one is in the list.</param>
    public PackingList(IEnumerable<ContentFile> files, ContentTree content, MadeFile made, Mistakes mistakes)
    {
        (_content, _made) = (content, made);
        Dictionary<string, PackingItem> items = new(StringComparer.OrdinalIgnoreCase);
        foreach (PackingItem item in files.Select(file => new PackingItem(file, content)))
        {
            if (!items.TryAdd(item.Path, item))
                mistakes.Add($"{items[item.Path].Source} and {item.Source} are the same asset");
        }
        Items = [.. items.Values.OrderBy(item => item.Path, StringComparer.Ordinal)];
        string[]? sources = made.ReadSources();
        _isMade = sources is not null;
        foreach (string[] parts in (sources ?? []).Select(line => line.Split(Separator)))
            _former[parts[0]] = parts[1..];
    }

    /// <summary>In a fixed order.</summary>
    public IReadOnlyList<PackingItem> Items { get; }

    /// <summary>Whether all is as it was when the package was made.</summary>
    public bool IsMade => _isMade && _former.Count == Items.Count && Items.All(IsSame);

    /// <summary>Whether a file would be packed as it was the last time.</summary>
    public bool IsSame(PackingItem item)
        => _former.TryGetValue(item.Stamp, out string[]? references) && references.All(path => _content.Find(path) is not null);

    /// <summary>Notes that the package has been made.</summary>
    public void Note() => _made.NoteSources(Items.Select(item => string.Join(Separator, [item.Stamp, .. item.References ?? _former[item.Stamp]])));
}
