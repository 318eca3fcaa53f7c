using System.IO.Hashing;
using System.Text;

namespace HLVEngine.Patcher;

/// <summary>Which version a set of updated packages makes.</summary>
/// <param name="Version">What the game has with them.</param>
/// <param name="Base">The oldest shipped resources that they fit over.</param>
/// <param name="Digest">The MD5 digest of the last archive in them; empty when they come from expansion packs alone.</param>
/// <param name="Packages">The files of the set. Older records don't name them.</param>
internal sealed record InstalledVersion(PatchVersion Version, PatchVersion Base, string Digest, IReadOnlyCollection<string> Packages)
{
    /// <summary>Begins the last line, which tells the checksum of the others. Older records have none.</summary>
    private const string ChecksumMark = "crc32=";

    private const int LongestName = 255; // bytes that a disk takes

    /// <exception cref="InvalidDataException">The text is damaged.</exception>
    public static InstalledVersion Parse(string text)
    {
        int end = text.LastIndexOf(ChecksumMark, StringComparison.Ordinal);
        string lines = end < 0 ? text : text[..end];
        return (end < 0 || text == Seal(lines)) && lines.Split('\n') is [string version, string start, string digest, .. string[] packages]
            && PatchVersion.Parse(version) is { major: >= 0 } installed && PatchVersion.Parse(start) is { major: >= 0 } shipped
            && Array.TrueForAll(packages, IsFileName)
            ? new(installed, shipped, digest, [.. packages.Where(static name => name.Length > 0)])
            : throw new InvalidDataException("the list of installed updates is damaged");
    }

    public override string ToString() => Seal(string.Join('\n', [$"{Version}", $"{Base}", Digest, .. Packages, ""]));

    private static string Seal(string lines) => $"{lines}{ChecksumMark}{Crc32.HashToUInt32(Encoding.UTF8.GetBytes(lines)):x8}\n";

    private static bool IsFileName(string name)
        => name.IndexOfAny(Path.GetInvalidFileNameChars()) < 0 && name is not ("." or "..") && Encoding.UTF8.GetByteCount(name) <= LongestName;
}
