using Engine.Rendering.Textures;

namespace Client.Core;

public static partial class CommonUtil
{
    /// <summary>Puts everything static on an object and its active descendants together, so that it is drawn as one.</summary>
    public static void StaticBatching(GameObject root)
        => Engine.Rendering.Renderers.StaticBatching.Combine(
            root.GetComponentsInChildren<Transform>().Select(found => found.GameObject).Where(found => found.IsStatic));

    /// <summary>Makes a texture from a picture without transparency and the alpha of each pixel, rows from the bottom.</summary>
    /// <returns>None when one of them is missing or damaged, or their sizes differ.</returns>
    public static Texture2D? GenAlphaTexFromJPG(byte[]? image, byte[]? alpha)
    {
        if (image is null || alpha is null || Texture2D.FromImage(image, mipmaps: false) is not { } picture)
            return null;
        Color32[] pixels = picture.GetPixels();
        (int width, int height) = (picture.Width, picture.Height);
        picture.DestroyNow();
        if (pixels.Length != alpha.Length)
            return null;
        for (int i = 0; i < pixels.Length; i++)
            pixels[i].A = alpha[i];
        Texture2D texture = new(width, height);
        texture.SetPixels(pixels);
        texture.Apply();
        return texture;
    }
}
