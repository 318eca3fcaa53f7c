namespace Engine.WKit.Html;

/// <summary>Stands on each clickable part of a text and knows what that stands for. The client derives its own from it.</summary>
public class WKHtmlItem : ScriptComponent
{
    /// <summary>What the text gave as the link's address.</summary>
    public string param = "";
}
