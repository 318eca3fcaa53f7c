using System.Text.Json;
using Client.Res.Bundles;
using Engine.Assets;

namespace Packer;

/// <summary>Finds the assets that a text asset refers to: every text in it that names an asset of the content folder.</summary>
public static class References
{
    /// <summary>Content is written by hand, so it may hold comments.</summary>
    public static readonly JsonDocumentOptions Lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <exception cref="ContentException">The file is damaged or refers to an asset that is missing.</exception>
    public static IReadOnlyList<DependencyEntry> Of(ContentFile file, ReadOnlyMemory<byte> content, ContentTree tree)
    {
        List<DependencyEntry> found = [];
        using JsonDocument document = ContentException.NameDamaged(file.Path, () => JsonDocument.Parse(content, Lenient));
        bool isMaterial = BundleBuilder.IsMaterial(file.Path);
        foreach ((string member, string text) in Texts(document.RootElement, ""))
        {
            if (AssetKinds.Of(text) is null || !ContentTree.IsInPackage(text))
                continue;
            ContentFile target = tree.Find(text) ?? throw new ContentException($"{file.Path} refers to {text}, which is missing");
            string property = isMaterial && member.StartsWith("/textures/") ? member["/textures/".Length..] : "";
            DependencyEntry dependency = new(property, BundleBuilder.BundlePath(target.Path));
            if (target != file && !found.Contains(dependency))
                found.Add(dependency);
        }
        return found;
    }

    private static IEnumerable<(string Member, string Text)> Texts(JsonElement element, string member) => element.ValueKind switch
    {
        JsonValueKind.String => [(member, element.GetString()!)],
        JsonValueKind.Array => element.EnumerateArray().SelectMany(item => Texts(item, member)),
        JsonValueKind.Object => element.EnumerateObject().SelectMany(entry => Texts(entry.Value, $"{member}/{entry.Name}")),
        _ => [],
    };
}
