namespace Engine.WKit;

/// <summary>How labels show rich text with links and pictures; set once, before the first label.</summary>
public static class HtmlTextSettings
{
    /// <summary>Gets the messages of the layout: a level (0 debug, 1 information, 2 warning, 3 error) and the text.</summary>
    public static Action<int, string>? Logger { get; set; }

    public static Color LinkHoverColor { get; set; } = Color.White;

    /// <summary>The colour of a pressed link is that of its label, times this.</summary>
    public static float LinkPressedFactor { get; set; } = 1f;

    /// <summary>The message that a clicked link sends to its object.</summary>
    public static string LinkClickMessage { get; set; } = "";

    /// <summary>Loads the picture at a path.</summary>
    public static Func<string, object?>? ImageLoader { get; set; }
}
