namespace Engine.WKit.Html;

/// <summary>How labels show rich text with links and pictures; set once, before the first label.</summary>
public static class HtmlTextSettings
{
    /// <summary>Gets the messages of the layout: a level (0 debug, 1 information, 2 warning, 3 error) and the text.</summary>
    public static Action<int, string>? Logger { get; set; }

    /// <summary>Puts the component on a link that knows what it stands for, and acts on clicks.</summary>
    public static Func<GameObject, WKHtmlItem> AddItem { get; set; } = static link => link.AddComponent<WKHtmlItem>();

    public static Color LinkHoverColor { get; set; } = Color.White;

    /// <summary>The colour of a pressed link is that of its label, times this.</summary>
    public static float LinkPressedFactor { get; set; } = 1f;

    /// <summary>The message that a clicked link sends to its label's object, with itself.</summary>
    public static string LinkClickMessage { get; set; } = "";

    /// <summary>Loads the texture or sprite at a path.</summary>
    public static Func<string, object?>? ImageLoader { get; set; }
}
