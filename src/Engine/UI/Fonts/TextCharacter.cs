namespace Engine.UI.Fonts;

/// <summary>The place of a character in a laid out text, in pixels from the pivot.</summary>
/// <param name="Position">Where the text cursor stands in front of it: left edge and top of the line.</param>
/// <param name="Width">From this character to the next.</param>
public readonly record struct TextCharacter(Vector2 Position, float Width);
