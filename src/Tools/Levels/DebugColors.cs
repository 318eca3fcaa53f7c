namespace Tools.Levels;

/// <summary>Colours for lines and marks that developers tell apart at a glance.</summary>
public static class DebugColors
{
    public static readonly Color DarkRed = new(0.6f, 0f, 0f);
    public static readonly Color Green = new(0f, 0.5f, 0f);
    public static readonly Color DarkGreen = new(0f, 0.2f, 0f);
    public static readonly Color DarkBlue = new(0f, 0f, 0.6f);
    public static readonly Color LightGray = new(0.6f, 0.6f, 0.6f);
    public static readonly Color DarkGray = new(0.2f, 0.2f, 0.2f);
    public static readonly Color Azure = new(0f, 0.3f, 0.8f);
    public static readonly Color Purple = new(0.5f, 0.1f, 0.5f);
    public static readonly Color Pink = new(0.8f, 0.1f, 0.8f);
}
