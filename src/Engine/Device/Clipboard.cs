using SDL;

namespace Engine.Device;

/// <summary>The system's clipboard for text. Without a window, as in tests, it is the program's own.</summary>
public static class Clipboard
{
    public static string Text
    {
        get => GameWindow.Current is null ? field : SDL3.SDL_GetClipboardText() ?? "";
        set
        {
            field = value;
            if (GameWindow.Current is not null && !SDL3.SDL_SetClipboardText(value))
                Log.Warning($"the clipboard didn't take the text: {SDL3.SDL_GetError()}");
        }
    } = "";
}
