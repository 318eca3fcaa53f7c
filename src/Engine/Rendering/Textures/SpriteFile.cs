using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine.Assets;

namespace Engine.Rendering.Textures;

/// <summary>Reads sprites from their text files, and makes them from whole pictures.</summary>
/// <remarks>
/// A file has "texture" and, as needed, "rect" (x, y, width, height from the lower left, in pixels), "border" (left,
/// bottom, right, top: what doesn't stretch), "padding" (the same sides: transparent edges that the texture hasn't got),
/// "pivot" (a fraction), "pixelsPerUnit", "alphaTexture" (whose red is the alpha of a texture that holds colours only) and
/// "outline" with "vertices" ([x, y] in pixels of the whole picture) and "triangles" (three of their numbers each).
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
        Texture2D texture = LoadTexture(content, root.GetProperty("texture"));
        Vector4 rect = Numbers(root, "rect", new(0f, 0f, texture.Width, texture.Height));
        Sprite sprite = new(
            texture,
            new(rect.X, rect.Y, rect.Z, rect.W),
            Numbers(root, "pivot", new(0.5f)).AsVector2(),
            root.TryGetProperty("pixelsPerUnit", out JsonElement scale) ? scale.GetSingle() : 100f,
            Numbers(root, "border", default))
        {
            Name = content.ShortName,
            Padding = Numbers(root, "padding", default),
            AlphaTexture = root.TryGetProperty("alphaTexture", out JsonElement alpha) ? LoadTexture(content, alpha) : null,
        };
        if (root.TryGetProperty("outline", out JsonElement outline))
            sprite.SetOutline(
                [.. outline.GetProperty("vertices").EnumerateArray().Select(vertex => new Vector2(vertex[0].GetSingle(), vertex[1].GetSingle()))],
                [.. outline.GetProperty("triangles").EnumerateArray().Select(index => index.GetUInt16())]);
        return sprite;
    }

    private static Texture2D LoadTexture(AssetContent content, JsonElement path)
        => Prepared(content.Load<Texture2D>(path.GetString() ?? "") ?? throw new InvalidDataException($"there is no picture \"{path}\""));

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
