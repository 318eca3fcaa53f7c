using System.Globalization;

namespace HLVEngine.Patcher;

/// <summary>An archive on the update server, which turns one version into another.</summary>
/// <param name="versionRange">Both versions, as in the archive's name: "1.0.0-1.0.1".</param>
/// <param name="hash">The MD5 digest as 32 hexadecimal digits.</param>
/// <param name="size">Bytes.</param>
public sealed record PatchArchiveEntry(string versionRange, string hash, long size) : IComparable<PatchArchiveEntry>
{
    private const int HashLength = 32;

    public PatchVersion fromVersion { get; } = ParsePart(versionRange, 0);

    public PatchVersion toVersion { get; } = ParsePart(versionRange, 1);

    /// <summary>The archive's name on the server and on the disk, without its ending.</summary>
    public string Name => GetName(versionRange);

    public static string GetName(string versionRange) => "LV-" + versionRange;

    /// <summary>Oldest first.</summary>
    public int CompareTo(PatchArchiveEntry? other)
        => other is null || fromVersion > other.fromVersion ? 1 : fromVersion < other.fromVersion ? -1 : 0;

    /// <exception cref="InvalidDataException">The line names no archive.</exception>
    internal static PatchArchiveEntry Parse(string line)
    {
        string[] columns = line.Split(VersionList.Separator);
        if (columns is [string range, { Length: HashLength } hash, string size] && hash.All(char.IsAsciiHexDigit)
            && long.TryParse(size, NumberStyles.None, null, out long bytes) && bytes is > 0 and <= PatchArchive.MostContent)
            return new(range, hash, bytes);
        throw new InvalidDataException($"\"{line}\" is no archive");
    }

    /// <remarks>The range becomes part of file names and addresses, so nothing but versions may be in it.</remarks>
    private static PatchVersion ParsePart(string range, int index)
        => range.Split('-') is { Length: 2 } parts && range.All(letter => char.IsAsciiDigit(letter) || letter is '.' or '-')
            && PatchVersion.Parse(parts[index]) is { major: >= 0 } version
            ? version
            : throw new InvalidDataException($"\"{range}\" is no pair of versions such as 1.0.0-1.0.1");
}
