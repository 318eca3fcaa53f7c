namespace Engine.WKit.Html;

/// <summary>A clickable part of a text: tells the text's object of a click.</summary>
public sealed class WKitLinkText : ScriptComponent
{
    /// <summary>Gets <see cref="HtmlTextSettings.LinkClickMessage"/>, with this link.</summary>
    public GameObject? Target;

    public void OnClick()
    {
        if (Target.Exists() && HtmlTextSettings.Current.LinkClickMessage.Length > 0)
            Target.SendMessage(HtmlTextSettings.Current.LinkClickMessage, this);
    }
}
