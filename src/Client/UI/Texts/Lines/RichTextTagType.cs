namespace Client.UI.Texts.Lines;

/// <summary>The tags that texts may have.</summary>
public enum RichTextTagType
{
    /// <summary>No tag, but text.</summary>
    None,
    Bold,
    Italic,
    Size,
    Color,
}
