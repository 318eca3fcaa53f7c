using Engine;
using Engine.Assets;
using Engine.Device;
using Engine.Rendering.Textures;

namespace Desktop;

internal static class ScreenShot
{
    /// <summary>Writes what has been drawn in this frame as a PNG file. An empty picture is an error: automatic runs must notice it.</summary>
    public static void Save(string path)
    {
        Texture2D picture = new(Screen.Width, Screen.Height, TextureFormat.RGB24, mipmaps: false);
        picture.ReadPixels(new Rect(0f, 0f, picture.Width, picture.Height));
        try
        {
            SafeFile.Write(path, picture.EncodeToPng());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the picture can't be saved: {error.Message}");
        }
        if (picture.GetPixels().Distinct().Take(2).Count() < 2)
            Log.Error($"nothing but one colour was drawn: {path}");
        picture.DestroyNow();
    }
}
