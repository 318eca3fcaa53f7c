namespace Engine.UI.Fonts;

/// <summary>A character in the glyph atlas. All lengths are whole pixels; y runs up from the baseline.</summary>
/// <param name="Advance">From this character to the next.</param>
/// <param name="X">Where the picture begins, from the character's place.</param>
/// <param name="Y">Where the picture begins, from the baseline.</param>
/// <param name="Width">0: there is nothing to draw.</param>
/// <param name="Height">Of the picture.</param>
/// <param name="Foot">How much of the height is empty, at the lower edge.</param>
/// <param name="AtlasX">Where the picture stands in the texture, from its lower left corner.</param>
/// <param name="AtlasY">See <paramref name="AtlasX"/>.</param>
internal readonly record struct Glyph(int Advance, int X, int Y, int Width, int Height, int Foot, int AtlasX, int AtlasY);
