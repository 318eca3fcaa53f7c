namespace Client.UI.Texts.Lines;

/// <summary>A tag that counts, or text with its look. Tags without counterpart are text.</summary>
/// <param name="Size">-1 when no tag sets one.</param>
public readonly record struct RichTextSpanInfo(RichTextSlice Text, bool IsText, bool Bold, bool Italic, int Size);
