using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Client.Res.Bundles;
using Engine.Assets;

namespace Packer;

/// <summary>Turns one asset file into the bundle that the resource cache loads.</summary>
public static class BundleBuilder
{
    private const string TextExtension = ".json";
    private const string BundleExtension = ".qvrext";

    private static readonly string[] MaterialExtensions = [".material.json", ".mat.json"];

    public static bool IsMaterial(string path) => MaterialExtensions.Any(extension => path.EndsWith(extension, StringComparison.OrdinalIgnoreCase));

    /// <summary>The resource path under which scripts load an asset file: "tree.template.json" is "tree.template.qvrext".</summary>
    public static string BundlePath(string path)
        => ResourceCache.NormalizePath(IsDescription(path) ? path[..^TextExtension.Length] : path) + BundleExtension;

    /// <summary>How the bundle differs from the usual.</summary>
    public static int FlagsOf(ContentFile file, ContentTree tree)
        => (PackingSettings.Matches(tree.Settings.NeverRelease, file.Path) ? BundleHeaderReader.NeverRelease : 0)
            | (PackingSettings.Matches(tree.Settings.Split, file.Path) ? BundleHeaderReader.SplitCache : 0);

    /// <param name="references">The assets that it refers to.</param>
    /// <exception cref="ContentException">The file is damaged, or such an asset is missing.</exception>
    public static byte[] Build(ContentFile file, ContentTree tree, out IReadOnlyList<(string Property, ContentFile Asset)> references)
    {
        byte[] content = file.Read();
        bool isMaterial = IsMaterial(file.Path);
        references = IsDescription(file.Path) ? References.Of(file, content, tree) : [];
        BundleHeaderReader header = new()
        {
            kind = isMaterial ? BundleHeaderReader.MaterialKind : 0,
            flags = FlagsOf(file, tree),
            dependencies = [.. references.Select(reference => new DependencyEntry(reference.Property, BundlePath(reference.Asset.Path)))],
        };
        ResPackWriter pack = new();
        pack.Add(file.Path.ToLowerInvariant(), isMaterial ? ContentException.NameDamaged(file.Path, () => WithoutTextures(content)) : content);
        using MemoryStream start = new();
        header.Save(start);
        return [.. start.ToArray(), .. pack.ToBytes()];
    }

    /// <summary>The cache sets a material's textures from its dependencies, so the material itself doesn't name them.</summary>
    private static byte[] WithoutTextures(byte[] content)
    {
        JsonDocumentOptions strict = References.Lenient with { AllowDuplicateProperties = false };
        JsonObject material = JsonNode.Parse(content, null, strict) as JsonObject ?? throw new JsonException("a material is an object");
        material.Remove("textures");
        return Encoding.UTF8.GetBytes(material.ToJsonString());
    }

    /// <summary>Whether a text describes an asset, such as a template, instead of being one itself.</summary>
    private static bool IsDescription(string path)
        => path.EndsWith(TextExtension, StringComparison.OrdinalIgnoreCase) && AssetKinds.Of(path) != AssetKinds.Of(TextExtension);
}
