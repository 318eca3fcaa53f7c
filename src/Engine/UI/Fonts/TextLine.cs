namespace Engine.UI.Fonts;

/// <summary>A line of a laid out text, in pixels from the pivot.</summary>
/// <param name="Start">The index of its first character.</param>
/// <param name="Top">Its upper edge.</param>
/// <param name="Height">To the lower edge.</param>
public readonly record struct TextLine(int Start, float Top, float Height);
