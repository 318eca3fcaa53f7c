using System.IO.Enumeration;
using System.Text.Json;

namespace Packer;

/// <summary>How single bundles differ from the usual; lists of paths in which "*" stands for anything, "/" included.</summary>
public sealed class PackingSettings
{
    private static readonly JsonSerializerOptions Format = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>Bundles that are copied to a loose file at their first load; for big ones that are needed at once.</summary>
    public string[] Split { get; init; } = [];

    /// <summary>Bundles that stay in memory for the whole run.</summary>
    public string[] NeverRelease { get; init; } = [];

    /// <summary>Files that are packed as they are, though their kind would make them a bundle.</summary>
    public string[] Raw { get; init; } = [];

    public static PackingSettings Load(string file)
        => (File.Exists(file) ? ContentException.NameDamaged(file, () => JsonSerializer.Deserialize<PackingSettings>(File.ReadAllText(file), Format)) : null) ?? new();

    public static bool Matches(string[] patterns, string path)
        => patterns.Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, path));
}
