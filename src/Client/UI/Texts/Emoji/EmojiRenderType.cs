namespace Client.UI.Texts.Emoji;

/// <summary>Who draws the emoji of the texts.</summary>
public enum EmojiRenderType
{
    /// <summary>All texts of a canvas share their graphics.</summary>
    Group,

    /// <summary>Each text has graphics of its own.</summary>
    Unit,

    /// <summary>Known to scripts, but nobody draws that way: choosing it stops all emoji.</summary>
    Unsupported,
}
