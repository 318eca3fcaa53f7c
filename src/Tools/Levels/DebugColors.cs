namespace Tools.Levels;

/// <summary>Colours for lines and marks that developers tell apart at a glance.</summary>
public static class DebugColors
{
    public static readonly Color Green = new(0f, 0.5f, 0f);
    public static readonly Color Purple = new(0.5f, 0.1f, 0.5f);
}
