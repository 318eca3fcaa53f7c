using Engine.Rendering;
using Engine.Rendering.Textures;
using SDL;

namespace Engine.Device;

/// <summary>The picture that follows the mouse.</summary>
public static unsafe class MouseCursor
{
    /// <summary>Shows a picture, or the system's usual cursor again.</summary>
    /// <param name="picture">In its real size; none for the usual cursor.</param>
    /// <param name="hotSpot">The point that clicks, in pixels from the picture's upper left corner.</param>
    public static void Set(Texture2D? picture, Vector2 hotSpot)
    {
        if (GameWindow.Current is null)
            return;
        SDL_Cursor* cursor = picture.Exists() ? Make(picture, hotSpot) : null;
        Sdl.Try(SDL3.SDL_SetCursor(cursor is null ? SDL3.SDL_GetDefaultCursor() : cursor));
        State now = World.Current.System<State>();
        if (now.Cursor is not null)
            SDL3.SDL_DestroyCursor(now.Cursor);
        now.Cursor = cursor;
    }

    private static SDL_Cursor* Make(Texture2D picture, Vector2 hotSpot)
    {
        Color32[] pixels = ReadFromTop(picture);
        fixed (Color32* data = pixels)
        {
            SDL_Surface* surface = SDL3.SDL_CreateSurfaceFrom(
                picture.Width, picture.Height, SDL3.SDL_PIXELFORMAT_RGBA32, (nint)data, picture.Width * sizeof(Color32));
            SDL_Cursor* cursor = surface is null ? null : SDL3.SDL_CreateColorCursor(surface, (int)hotSpot.X, (int)hotSpot.Y);
            Sdl.Try(cursor is not null, "make a mouse cursor");
            SDL3.SDL_DestroySurface(surface);
            return cursor;
        }
    }

    /// <remarks>Through the graphics device, since most pictures are there alone.</remarks>
    private static Color32[] ReadFromTop(Texture2D picture)
    {
        int width = picture.Width, height = picture.Height;
        Color32[] pixels = new Color32[width * height];
        RenderTexture copy = RenderTexture.GetTemporary(width, height);
        Graphics.Copy(picture, copy);
        Graphics.Device.Read(copy, 0, 0, width, height, pixels);
        RenderTexture.ReleaseTemporary(copy);
        Color32[] fromTop = new Color32[pixels.Length];
        for (int y = 0; y < height; y++)
            pixels.AsSpan(y * width, width).CopyTo(fromTop.AsSpan((height - 1 - y) * width));
        return fromTop;
    }

    private sealed class State : WorldSystem
    {
        public SDL_Cursor* Cursor;

        public override void ShutDown() => Set(null, default);
    }
}
