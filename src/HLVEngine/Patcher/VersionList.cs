using System.Text;

namespace HLVEngine.Patcher;

/// <summary>What an update server offers: the file version.txt.</summary>
public sealed class VersionList
{
    internal const string Separator = "    ";

    private const string VersionTag = "Version:", ProjectTag = "Project:";

    private readonly PatchArchiveEntry[] _archives;

    public VersionList(string project, IEnumerable<PatchArchiveEntry> archives)
    {
        Project = project;
        _archives = [.. archives.Order()];
        foreach (PatchArchiveEntry archive in _archives)
            Newest = archive.toVersion > Newest ? archive.toVersion : Newest;
        Oldest = _archives.FirstOrDefault()?.fromVersion ?? default;
    }

    public string Project { get; }

    public PatchVersion Newest { get; private init; }

    public PatchVersion Oldest { get; private init; }

    /// <exception cref="InvalidDataException">The text is no version list.</exception>
    public static VersionList Parse(string text)
    {
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length < 2 || !lines[0].StartsWith(VersionTag, StringComparison.Ordinal) || !lines[1].StartsWith(ProjectTag, StringComparison.Ordinal))
            throw new InvalidDataException("version.txt doesn't begin with version and project");
        PatchVersion[] ends = [.. lines[0][VersionTag.Length..].Split('/').Select(PatchVersion.Parse)];
        if (ends is not [{ major: >= 0 }, { major: >= 0 }])
            throw new InvalidDataException($"\"{lines[0]}\" doesn't name the newest and the oldest version");
        return new(lines[1][ProjectTag.Length..].Trim(), lines.Skip(2).Select(PatchArchiveEntry.Parse)) { Newest = ends[0], Oldest = ends[1] };
    }

    /// <summary>The archives that lead from one version to another with the fewest bytes, in their order; none when there is no way.</summary>
    public List<PatchArchiveEntry>? FindArchives(PatchVersion from, PatchVersion to)
    {
        Dictionary<PatchVersion, (long, PatchArchiveEntry? Last)> reached = FindWays(from);
        List<PatchArchiveEntry> archives = [];
        for (PatchVersion version = to; version != from; version = archives[^1].fromVersion)
        {
            if (!reached.TryGetValue(version, out (long, PatchArchiveEntry? Last) step) || step.Last is null)
                return null;
            archives.Add(step.Last);
        }
        archives.Reverse();
        return archives;
    }

    /// <summary>The newest version that archives lead to from another one; that one itself when none does.</summary>
    public PatchVersion FindNewest(PatchVersion from)
        => FindWays(from).Keys.Aggregate(from, (newest, next) => next > newest && !(next > Newest) ? next : newest);

    /// <summary>The file's text.</summary>
    public override string ToString()
    {
        StringBuilder text = new();
        text.Append(VersionTag).Append(Separator).Append(Newest).Append('/').Append(Oldest).AppendLine();
        text.Append(ProjectTag).Append(Separator).AppendLine(Project);
        foreach (PatchArchiveEntry archive in _archives)
            text.AppendJoin(Separator, archive.versionRange, archive.hash, archive.size).AppendLine();
        return text.ToString();
    }

    /// <summary>The versions that archives lead to from another one, each with the bytes of the shortest way and its last archive.</summary>
    private Dictionary<PatchVersion, (long Size, PatchArchiveEntry? Last)> FindWays(PatchVersion from)
    {
        Dictionary<PatchVersion, (long Size, PatchArchiveEntry? Last)> reached = new() { [from] = default };
        foreach (PatchArchiveEntry archive in _archives) // oldest first: every way to its start is known by now
        {
            if (!(archive.fromVersion < archive.toVersion) || !reached.TryGetValue(archive.fromVersion, out (long Size, PatchArchiveEntry?) start))
                continue;
            long size = start.Size + archive.size;
            if (!reached.TryGetValue(archive.toVersion, out (long Size, PatchArchiveEntry?) known) || size < known.Size)
                reached[archive.toVersion] = (size, archive);
        }
        return reached;
    }
}
