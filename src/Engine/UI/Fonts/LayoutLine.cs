namespace Engine.UI.Fonts;

/// <summary>A line of a text before it is aligned, in pixels.</summary>
/// <param name="Width">Without the spaces at its end.</param>
/// <param name="EndX">Where the text cursor stands behind its last character.</param>
/// <param name="Ascent">From its top to the baseline.</param>
/// <param name="Height">Of its characters.</param>
/// <param name="Step">From its top to the top of the next line.</param>
internal readonly record struct LayoutLine(int Start, int End, float Width, float EndX, float Ascent, float Height, float Step);
