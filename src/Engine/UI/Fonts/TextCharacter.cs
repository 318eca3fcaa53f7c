namespace Engine.UI.Fonts;

/// <summary>The place of a character in a laid out text, in pixels from the pivot.</summary>
/// <param name="Position">Left edge and top of the line. The text cursor stands there in front of it, unless it runs to the left.</param>
/// <param name="Width">From its left to its right edge.</param>
/// <param name="RunsLeft">What follows stands on its left, as in Arabic and Hebrew.</param>
public readonly record struct TextCharacter(Vector2 Position, float Width, bool RunsLeft = false);
