namespace Client.UI.Texts.Lines;

/// <summary>A tag, or the text between two.</summary>
/// <param name="Text">As it stands there; a tag with its angle brackets.</param>
/// <param name="Value">What stands behind the "=" of a tag.</param>
public readonly record struct RichTextTagInfo(
    RichTextSlice Text, RichTextTagType TagType = RichTextTagType.None, bool IsClosing = false, RichTextSlice Value = default);
