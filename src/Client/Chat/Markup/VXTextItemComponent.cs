using Engine.WKit.Html;

namespace Client.Chat.Markup;

/// <summary>Tells the scripts of a click on a link in a text.</summary>
public sealed class VXTextItemComponent : WKHtmlItem
{
    public void OnClick()
    {
        if (GetComponent<WKitLinkText>() is { } link)
            VXChatUtility.OnClickHTML(link, param);
        else
            Log.Warning("VXTextItemComponent OnClick: no WKitLinkText", this);
    }
}
