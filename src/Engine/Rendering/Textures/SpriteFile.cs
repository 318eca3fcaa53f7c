using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine.Assets;

namespace Engine.Rendering.Textures;

/// <summary>Reads sprites from their text files, and makes them from whole pictures.</summary>
/// <remarks>
/// A file has "texture" and, as needed, "rect" (x, y, width, height from the lower left, in pixels), "border" (left,
/// bottom, right, top: what doesn't stretch), "pivot" (a fraction) and "pixelsPerUnit".
/// </remarks>
internal static class SpriteFile
{
    private static readonly ConditionalWeakTable<Texture2D, Sprite> WholePictures = [];

    /// <summary>The one sprite that shows a whole texture; for images that name a picture instead of a sprite.</summary>
    public static Sprite OfWhole(Texture2D texture) => WholePictures.GetValue(texture, static texture => new(Prepared(texture)));

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Sprite Read(AssetContent content)
    {
        using JsonDocument document = JsonDocument.Parse(content.Bytes);
        JsonElement root = document.RootElement;
        string path = root.GetProperty("texture").GetString() ?? "";
        Texture2D texture = content.Load<Texture2D>(path) ?? throw new InvalidDataException($"there is no picture \"{path}\"");
        Vector4 rect = Numbers(root, "rect", new(0f, 0f, texture.Width, texture.Height));
        return new(
            Prepared(texture),
            new(rect.X, rect.Y, rect.Z, rect.W),
            Numbers(root, "pivot", new(0.5f)).AsVector2(),
            root.TryGetProperty("pixelsPerUnit", out JsonElement scale) ? scale.GetSingle() : 100f,
            Numbers(root, "border", default))
        {
            Name = content.ShortName,
        };
    }

    /// <summary>Sprites are drawn near their own size: smaller copies of the texture would only blur them and let their neighbours in.</summary>
    private static Texture2D Prepared(Texture2D texture)
    {
        texture.HasMipmaps = false;
        texture.Wrap = TextureWrap.Clamp;
        return texture;
    }

    private static Vector4 Numbers(JsonElement root, string name, Vector4 otherwise)
    {
        if (!root.TryGetProperty(name, out JsonElement list))
            return otherwise;
        int index = 0;
        foreach (JsonElement number in list.EnumerateArray())
            otherwise[index++] = number.GetSingle();
        return otherwise;
    }
}
