namespace Engine.WKit.Widgets;

/// <summary>How much further a character stands from a previous one than from others, in pixels.</summary>
public struct KerningPair
{
    /// <summary>The number of the previous character.</summary>
    public int Previous;

    public int Amount;
}
