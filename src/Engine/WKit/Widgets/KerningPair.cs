namespace Engine.WKit.Widgets;

/// <summary>The kerning of a character after a previous one, in pixels.</summary>
public struct KerningPair
{
    /// <summary>The number of the previous character.</summary>
    public int Previous;

    public int Amount;
}
