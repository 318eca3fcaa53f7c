namespace Engine.WKit.Html;

/// <summary>How labels of the running world show rich text with links and pictures; set once, before the first label.</summary>
public sealed class HtmlTextSettings : WorldSystem
{
    /// <summary>Gets the messages of the layout: a level (0 debug, 1 information, 2 warning, 3 error) and the text.</summary>
    public Action<int, string>? Logger { get; set; }

    /// <summary>Puts the component on a link that knows what it stands for, and acts on clicks.</summary>
    public Func<GameObject, WKHtmlItem> AddItem { get; set; } = static link => link.AddComponent<WKHtmlItem>();

    public Color LinkHoverColor { get; set; } = Color.White;

    /// <summary>The colour of a pressed link is that of its label, times this.</summary>
    public float LinkPressedFactor { get; set; } = 1f;

    /// <summary>The message that a clicked link sends to its label's object, with itself.</summary>
    public string LinkClickMessage { get; set; } = "";

    /// <summary>Loads the texture or sprite at a path.</summary>
    public Func<string, object?>? ImageLoader { get; set; }

    public static HtmlTextSettings Current => World.Current.System<HtmlTextSettings>();
}
