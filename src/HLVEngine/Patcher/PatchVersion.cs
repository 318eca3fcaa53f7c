namespace HLVEngine.Patcher;

/// <summary>The version of a set of resources. One with a negative part is invalid.</summary>
public readonly record struct PatchVersion(int major, int minor, int patch)
{
    public static readonly PatchVersion Invalid = new(-1, 0, 0);

    public static bool operator <(PatchVersion first, PatchVersion second) => first.CompareTo(second) < 0;

    public static bool operator >(PatchVersion first, PatchVersion second) => first.CompareTo(second) > 0;

    /// <summary>Reads three integers joined by "."; anything else is <see cref="Invalid"/>.</summary>
    public static PatchVersion Parse(string text)
    {
        string[] parts = text.Split('.');
        return parts.Length == 3 && int.TryParse(parts[0], out int major) && int.TryParse(parts[1], out int minor)
            && int.TryParse(parts[2], out int patch)
            ? new(major, minor, patch)
            : Invalid;
    }

    public override string ToString() => major < 0 || minor < 0 || patch < 0 ? "--" : $"{major}.{minor}.{patch}";

    private int CompareTo(PatchVersion other) => (major, minor, patch).CompareTo((other.major, other.minor, other.patch));
}
