using Client.Res.Bundles;
using Engine.Rendering.Textures;
using Engine.WKit.Html;

namespace Client.Chat.Markup;

/// <summary>Sets up the rich text of labels: chat lines with links and pictures.</summary>
public static class HtmlTextSetup
{
    /// <summary>Before the scripts start. Harmless when repeated.</summary>
    public static void Init()
    {
        HtmlTextSettings settings = HtmlTextSettings.Current;
        settings.Logger = Write;
        settings.AddItem = static link => link.AddComponent<VXTextItemComponent>();
        settings.LinkHoverColor = new(1f, 0x44 / 255f, 0x44 / 255f);
        settings.LinkPressedFactor = 0.5f;
        settings.LinkClickMessage = "onLinkClicked";
        settings.ImageLoader = LoadPicture;
    }

    /// <summary>Loads a texture or a sprite of the game. The path may come from another player, who gets at nothing else with it.</summary>
    private static EngineObject? LoadPicture(string path)
    {
        path = ResourceCache.NormalizePath(path);
        bool isInside = path[0] != '/' && !path.Contains(':') && !path.Contains("..");
        string name = Path.GetFileNameWithoutExtension(path); // none for "map/" and "map/.", which lead to the map as well
        bool mayBePicture = Path.GetExtension(name) is "" or ".png" or ".jpg" or ".tga" or ".sprite"; // a whole map takes seconds to load
        return isInside && name.Length > 0 && mayBePicture && ResourceCache.LoadSync(path) is { } asset and (Texture or Sprite) ? asset : null;
    }

    private static void Write(int level, string message)
    {
        switch (level)
        {
            case 0: Log.Info("[DEBUG]" + message); break;
            case 1: Log.Info("[INFO]" + message); break;
            case 2: Log.Warning("[WARN]" + message); break;
            case 3: Log.Error("[ERROR]" + message); break;
        }
    }
}
