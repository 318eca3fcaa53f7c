using Engine.Web;
using SDL;

namespace Engine.Device;

/// <summary>The system's web browser.</summary>
public static class Browser
{
    /// <summary>Opens a web page beside the game. Anything but an http or https address is refused: it could start a program.</summary>
    /// <returns>Whether the system took it.</returns>
    public static bool Open(string url)
    {
        if (!WebAddress.TryParse(url, out Uri? address))
        {
            Log.Warning($"\"{url}\" is no web page: not opened");
            return false;
        }
        bool isOpen = GameWindow.Current is not null && SDL3.SDL_OpenURL(address.AbsoluteUri);
        if (!isOpen)
            Log.Warning($"the browser can't be opened: {address.AbsoluteUri}");
        return isOpen;
    }
}
