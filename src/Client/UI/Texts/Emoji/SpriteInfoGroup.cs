namespace Client.UI.Texts.Emoji;

/// <summary>An emoji: its name in texts and its pictures.</summary>
public sealed class SpriteInfoGroup
{
    public string tag = "";
    public float width = 1f;

    /// <summary>The most room it takes in a text, in units of that.</summary>
    public float size = 24f;

    public float x;
    public float y;

    /// <summary>In the order in which they are shown; a single one stands still.</summary>
    public List<SpriteInfo> spritegroups = [];
}
