namespace Engine.UI.Fonts;

/// <summary>A UTF-16 unit of a text with its place in its line, in pixels.</summary>
/// <param name="X">From the beginning of the line.</param>
/// <param name="Foot">How far below the baseline the pictures of this size begin.</param>
/// <param name="Color">None: the text's own colour.</param>
/// <param name="RunsLeft">The next one stands on its left.</param>
/// <param name="IsMirrored">Brackets open to the left among letters that run there.</param>
internal readonly record struct LayoutCharacter(Glyph Glyph, float X, float Advance, int Size, int Foot, Color32? Color, bool RunsLeft = false, bool IsMirrored = false);
