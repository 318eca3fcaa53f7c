namespace HLVEngine.Patcher;

/// <summary>Which version a set of updated packages makes.</summary>
/// <param name="Version">What the game has with them.</param>
/// <param name="Base">The oldest shipped resources that they fit over.</param>
/// <param name="Digest">The MD5 digest of the last archive in them; empty when they come from expansion packs alone.</param>
/// <param name="Packages">The files of the set. Older records don't name them.</param>
internal sealed record InstalledVersion(PatchVersion Version, PatchVersion Base, string Digest, IReadOnlyCollection<string> Packages)
{
    /// <exception cref="InvalidDataException">The text is damaged.</exception>
    public static InstalledVersion Parse(string text)
        => text.Split('\n') is [string version, string start, string digest, .. string[] packages]
            && PatchVersion.Parse(version) is { major: >= 0 } installed && PatchVersion.Parse(start) is { major: >= 0 } shipped
            ? new(installed, shipped, digest, [.. packages.Where(static name => name.Length > 0)])
            : throw new InvalidDataException("the list of installed updates is damaged");

    public override string ToString() => string.Join('\n', [$"{Version}", $"{Base}", Digest, .. Packages, ""]);
}
