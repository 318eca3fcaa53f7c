namespace Engine.UI.Fonts;

/// <summary>A character of a font at one size and style. Lengths are in pixels; y runs up from the baseline.</summary>
/// <param name="Advance">From this character to the next.</param>
/// <param name="Bounds">What the character covers, from its place on the baseline.</param>
/// <param name="TexCoords">Where it stands in the font's texture.</param>
[ForScripts]
public readonly record struct CharacterInfo(int Advance, Rect Bounds, Rect TexCoords);
