namespace Client.UI.Texts.Inline;

/// <summary>A link in a text. What its numbers and its data mean, only the scripts know.</summary>
internal sealed record HrefInfo(int LinkType, uint Param1, uint Param2, int Param3, string LinkData, string LinkText)
{
    /// <summary>Where it begins in the shown text.</summary>
    public int Start { get; set; }

    /// <summary>The character after it.</summary>
    public int End { get; set; }

    /// <summary>Where it is seen, in the text's own space: one area for each line.</summary>
    public List<Rect> Areas { get; } = [];
}
