using System.Collections.Immutable;

namespace HLVEngine.Packages;

/// <summary>One layer of the file system: a folder, the packages mounted from it, and maybe its loose files.</summary>
/// <remarks>Never changed once it is visible to readers; each setting makes a new one.</remarks>
internal sealed record PackageLayer(string Root, bool ReadsLooseFiles)
{
    public bool IsReadOnly { get; init; }

    /// <summary>Whether the paths inside packages include the name under which they are mounted.</summary>
    public bool KeepsFullPaths { get; init; }

    public ImmutableSortedDictionary<string, PackageReader> Mounts { get; init; }
        = ImmutableSortedDictionary.Create<string, PackageReader>(StringComparer.Ordinal);

    public LooseFolder? Loose { get; init; }

    public PackageLayer WithLooseFolder()
        => this with { Loose = ReadsLooseFiles ? new LooseFolder(Root, IsReadOnly) : null };
}
