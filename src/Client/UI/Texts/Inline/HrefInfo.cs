namespace Client.UI.Texts.Inline;

/// <summary>A link in a text. What its numbers and its data mean, only the scripts know.</summary>
/// <param name="Start">Where it begins in the shown text.</param>
/// <param name="End">The character after it.</param>
internal sealed record HrefInfo(
    int LinkType, uint Param1, uint Param2, int Param3, string LinkData, string LinkText, int Start, int End)
{
    /// <summary>Where it is seen, in the text's own space: one area for each line.</summary>
    public List<Rect> Areas { get; } = [];
}
