/*
 * Makes a white texture once, and again if it no longer exists, whose opacity forms a circle;
 * ImmediateGui.Fill cuts it into quarters for its corners.
 */
using Engine.Rendering.Textures;

namespace Engine.UI.Immediate;

/// <summary>A white disc with a smooth edge, for round corners.</summary>
internal static class Disc
{
    private const int Size = 64;

    private static Texture2D? _texture; // never changed, so all worlds share it

    public static Texture2D Get() => _texture.Exists() ? _texture : _texture = Make();

    private static Texture2D Make()
    {
        const float Radius = Size / 2f;
        Color32[] pixels = new Color32[Size * Size];
        for (int i = 0; i < pixels.Length; i++)
        {
            // Measured between pixel centre and disc centre, so the edge fades over one pixel: at
            // a distance of 31.5 the opacity is 0.5.
            float distance = Vector2.Distance(new(i % Size + 0.5f, i / Size + 0.5f), new(Radius));
            pixels[i] = new Color(1f, 1f, 1f, Math.Clamp(Radius - distance, 0f, 1f));
        }
        Texture2D texture = new(Size, Size, TextureFormat.RGBA32, mipmaps: false) { Name = "disc", Wrap = TextureWrap.Clamp };
        texture.SetPixels(pixels);
        texture.Apply(giveUpPixels: true);
        return texture;
    }
}
