using Client.Res.Bundles;
using Engine;
using Engine.WKit;

namespace Client.UI;

/// <summary>Sets up the rich text of labels: chat lines with links and pictures.</summary>
public static class HtmlTextSetup
{
    /// <summary>Before the scripts start. Harmless when repeated.</summary>
    public static void Init()
    {
        HtmlTextSettings.Logger = Write;
        HtmlTextSettings.LinkHoverColor = new(1f, 0x44 / 255f, 0x44 / 255f);
        HtmlTextSettings.LinkPressedFactor = 0.5f;
        HtmlTextSettings.LinkClickMessage = "onLinkClicked";
        HtmlTextSettings.ImageLoader = ResourceCache.LoadSync;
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
