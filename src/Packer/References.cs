using System.Text.Json;
using Engine.Assets;

namespace Packer;

/// <summary>Finds the assets that a text asset refers to: every text in it that names an asset of the content folder.</summary>
public static class References
{
    /// <summary>Content is written by hand, so it may hold comments.</summary>
    public static readonly JsonDocumentOptions Lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <returns>Each asset once; those of a material with the properties that take them, else with an empty name.</returns>
    /// <exception cref="ContentException">The file is damaged or refers to assets that are missing.</exception>
    public static IReadOnlyList<(string Property, ContentFile Asset)> Of(ContentFile file, ReadOnlyMemory<byte> content, ContentTree tree)
    {
        List<(string, ContentFile)> found = [];
        HashSet<(string, ContentFile)> known = []; // a map names the same few things thousands of times
        using JsonDocument document = ContentException.NameDamaged(file.Path, () => JsonDocument.Parse(content, Lenient));
        bool isMaterial = BundleBuilder.IsMaterial(file.Path);
        Mistakes mistakes = new();
        foreach ((string member, string text) in Texts(document.RootElement, ""))
        {
            if (!IsAsset(text))
                continue;
            if (tree.Find(text) is not { } asset)
                mistakes.Add(DescribeMissing(text, file));
            else if (asset != file && known.Add((PropertyOf(member), asset)))
                found.Add((PropertyOf(member), asset));
        }
        mistakes.ThrowIfAny();
        return found;

        string PropertyOf(string member) => isMaterial && member.StartsWith("/textures/") ? member["/textures/".Length..] : "";
    }

    /// <summary>Whether a text names an asset, which then has to be there.</summary>
    public static bool IsAsset(string text) => AssetKinds.Of(text) is not null && ContentTree.IsInPackage(text);

    public static string DescribeMissing(string asset, ContentFile file) => $"{file.Path} refers to {asset}, which is missing";

    private static IEnumerable<(string Member, string Text)> Texts(JsonElement element, string member) => element.ValueKind switch
    {
        JsonValueKind.String => [(member, element.GetString()!)],
        JsonValueKind.Array => element.EnumerateArray().SelectMany(item => Texts(item, member)),
        JsonValueKind.Object => element.EnumerateObject().SelectMany(entry => Texts(entry.Value, $"{member}/{entry.Name}")),
        _ => [],
    };
}
