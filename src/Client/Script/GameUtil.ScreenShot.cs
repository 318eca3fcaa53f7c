/*
 * Saves a part of the screen as a PNG file for scripts and scales textures down or up. ScreenShot
 * checks the area and starts the routine SaveScreen, which waits for the frame's end, reads the
 * pixels, shrinks them with ScaleTextureBilinear if asked, writes the file and then calls the
 * script's function. Each texture made on the way is destroyed before the routine ends.
 */
using System.Collections;
using Client.Lua;
using Client.Settings;
using Engine.Device;
using Engine.Rendering;
using Engine.Rendering.Textures;

namespace Client.Script;

/// <summary>Pictures of the screen.</summary>
public static partial class GameUtil
{
    /// <summary>Saves a part of the screen as a PNG file, shrunk to a longest side unless that is 0; the function gets success and path.</summary>
    [ScriptFunction(IsLenient = true)]
    public static bool ScreenShot(
        int x, int y, int width, int height, int longestSide,
        [ArgumentError("ScreenShot: #6 param must be string")] string path, [ArgumentError("ScreenShot: #7 param must be function")] LuaFunctionRef saved)
    {
        if (x < 0 || y < 0 || x >= width || y >= height || width > Screen.Width || height > Screen.Height)
        {
            // Nothing will call the function after the throw, so its reference has to be released
            // first.
            saved.Release();
            throw LuaArgument.Wrong("ScreenShot: size params must valid number");
        }
        // The true returned below means only that the work has begun; whether the file was saved
        // is told to the function later.
        ClientHost.Instance.StartRoutine(SaveScreen(new Rect(x, y, width, height), longestSide, path, saved));
        return true;
    }

    /// <summary>Makes a texture of another size by mixing the four nearest pixels; the old one is destroyed.</summary>
    internal static Texture2D ScaleTextureBilinear(Texture2D source, float factor)
    {
        // Rounding up keeps at least one pixel each way: a height of 3 at factor 0.1 gives 1, not
        // 0.
        int width = (int)MathF.Ceiling(source.Width * factor), height = (int)MathF.Ceiling(source.Height * factor);
        Texture2D scaled = new(width, height, source.Format, source.HasMipmaps);
        Color32[] pixels = source.GetPixels(), result = new Color32[width * height];
        float step = 1f / factor;
        for (int row = 0; row < height; row++)
        {
            float y = step * row;
            // The second row is held at the last one, so at the edge a pixel is mixed with itself
            // instead of read beyond the array.
            int y0 = Math.Min(source.Height - 1, (int)y), y1 = Math.Min(source.Height - 1, y0 + 1);
            for (int column = 0; column < width; column++)
            {
                // At factor 0.4 the step is 2.5, so column 1 falls on x = 2.5 and takes half each
                // of source columns 2 and 3.
                float x = step * column;
                int x0 = Math.Min(source.Width - 1, (int)x), x1 = Math.Min(source.Width - 1, x0 + 1);
                Vector4 lower = Vector4.Lerp(PixelAt(x0, y0), PixelAt(x1, y0), x - x0);
                Vector4 upper = Vector4.Lerp(PixelAt(x0, y1), PixelAt(x1, y1), x - x0);
                Vector4 mixed = Vector4.Lerp(lower, upper, y - y0);
                result[row * width + column] = new Color(mixed.X, mixed.Y, mixed.Z, mixed.W);
            }
        }
        scaled.SetPixels(result);
        scaled.Apply();
        // The caller's texture is gone after this, so it must go on with the returned one.
        source.Destroy();
        return scaled;

        Vector4 PixelAt(int x, int y)
        {
            Color color = pixels[y * source.Width + x];
            return new(color.R, color.G, color.B, color.A);
        }
    }

    private static IEnumerator SaveScreen(Rect area, int longestSide, string path, LuaFunctionRef function)
    {
        Graphics.LeaveNothingOut();
        // The pixels can be read only once the frame has been drawn.
        yield return Wait.FrameEnd;
        Texture2D picture = new((int)area.Width, (int)area.Height, TextureFormat.RGB24, mipmaps: false);
        picture.ReadPixels(area);
        float side = Math.Max(area.Width, area.Height);
        // Only ever shrinks: 1920 x 1080 with a longest side of 960 gives factor 0.5 and 960 x
        // 540, while 0 or a side at least as long as the picture's leaves it alone.
        if (longestSide > 0 && longestSide < side)
            picture = ScaleTextureBilinear(picture, longestSide / side);
        byte[] file = picture.EncodeToPng();
        picture.Destroy();
        // An empty text from SaveDownload counts as success.
        bool isSaved = SaveDownload(path, file).Length == 0;
        function.CallOnce(isSaved, path);
    }
}
