namespace Engine.UI.Fonts;

/// <summary>A rasterised character before it gets into the atlas: one byte of coverage a pixel, rows from the top.</summary>
/// <param name="Advance">From this character to the next, in pixels.</param>
/// <param name="X">Where the picture begins, from the character's place.</param>
/// <param name="Y">Its lower edge, from the baseline.</param>
/// <param name="Foot">How many rows at the lower edge are empty.</param>
internal readonly record struct GlyphBitmap(int Advance, int X, int Y, int Width, int Height, int Foot, byte[] Pixels);
