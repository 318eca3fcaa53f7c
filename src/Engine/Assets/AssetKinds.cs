using System.Runtime.CompilerServices;
using Engine.Animation;
using Engine.Audio;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Fonts;

namespace Engine.Assets;

/// <summary>The kinds of assets by file extension. A new kind needs one line here.</summary>
public static class AssetKinds
{
    private static readonly Dictionary<string, AssetKind> ByExtension = new(StringComparer.OrdinalIgnoreCase)
    {
        [".template.json"] = new(content => SceneFile.Read(content.Bytes, content.Path, content.Find)[0], Prepare: SceneFile.Prepare),
        [".asset.json"] = new(DataAsset.Read),
        [".glb"] = new(ModelReader.Read, OnAnyThread: true),
        [".clip.json"] = new(ClipFile.Read, OnAnyThread: true),
        [".mesh"] = new(content => MeshFile.Read(content.Bytes.Span), OnAnyThread: true),
        [".material.json"] = new(MaterialFile.Read),
        [".mat.json"] = new(MaterialFile.Read),
        [".sprite.json"] = new(SpriteFile.Read),
        [".png"] = new(ReadTexture, OnAnyThread: true),
        [".readable.png"] = new(ReadTextureWithPixels, OnAnyThread: true),
        [".jpg"] = new(ReadTexture, OnAnyThread: true),
        [".tga"] = new(ReadTexture, OnAnyThread: true),
        [".wav"] = new(ReadSound, OnAnyThread: true),
        [".ogg"] = new(ReadSound, OnAnyThread: true),
        [".mp3"] = new(ReadSound, OnAnyThread: true),
        [".ttf"] = new(Font.ReadAsset),
        [".otf"] = new(Font.ReadAsset),
        [".bytes"] = new(FileAsset.Read, OnAnyThread: true),
        [".txt"] = new(FileAsset.Read, OnAnyThread: true),
        [".json"] = new(FileAsset.Read, OnAnyThread: true),
        [".xml"] = new(FileAsset.Read, OnAnyThread: true),
    };

    private static readonly ConditionalWeakTable<EngineObject, string> Paths = [];

    public static IEnumerable<KeyValuePair<string, AssetKind>> All => ByExtension;

    /// <summary>The kind of a file, by the longest extension that is known; none when there is none.</summary>
    public static AssetKind? Of(string path)
    {
        for (int dot = path.IndexOf('.', path.LastIndexOf('/') + 1); dot >= 0; dot = path.IndexOf('.', dot + 1))
        {
            if (ByExtension.TryGetValue(path[dot..], out AssetKind? kind))
                return kind;
        }
        return null;
    }

    /// <summary>The file that an asset was made from; none for what the program has made itself.</summary>
    public static string? PathOf(EngineObject asset) => Paths.TryGetValue(asset, out string? path) ? path : null;

    /// <summary>Makes an asset; none when its content is damaged, which is logged.</summary>
    internal static EngineObject? Read(AssetKind kind, AssetContent content)
    {
        try
        {
            if (kind.Read(content) is not { } asset)
            {
                Log.Error($"the asset {content.Path} is damaged");
                return null;
            }
            if (asset.Name.Length == 0)
                asset.Name = content.ShortName;
            Paths.AddOrUpdate(asset, content.Path);
            return asset;
        }
        catch (Exception error) // decoders answer damaged content in any way they like
        {
            Log.Error($"the asset {content.Path} is damaged: {error.Message}");
            return null;
        }
    }

    /// <summary>An asset in the wanted class: itself, a component of a template, or the sprite of a whole picture.</summary>
    internal static EngineObject? As(EngineObject? asset, Type type)
    {
        if (type.IsInstanceOfType(asset))
            return asset;
        return asset switch
        {
            GameObject template when typeof(Component).IsAssignableFrom(type) => template.GetComponent(type),
            Texture2D texture when type == typeof(Sprite) => SpriteFile.OfWhole(texture),
            _ => null,
        };
    }

    private static AudioClip ReadSound(AssetContent content) => AudioClip.FromFile(content.Bytes.Span, content.ShortName);

    private static Texture2D? ReadTexture(AssetContent content) => Texture2D.FromImage(content.Bytes.Span, giveUpPixels: true);

    /// <summary>Brushes, and pictures of buttons that answer only where they are opaque, are asked for their pixels.</summary>
    private static Texture2D? ReadTextureWithPixels(AssetContent content) => Texture2D.FromImage(content.Bytes.Span);
}
