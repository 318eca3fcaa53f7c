namespace Client.PostProcessing.Colors;

/// <summary>How <see cref="ShadowsMidtonesHighlights"/> tints.</summary>
public enum TintMode
{
    /// <summary>Multiplies each part of the picture by its colour.</summary>
    Weighted = 0,

    /// <summary>Lifts the shadows, bends what is between, and multiplies the highlights.</summary>
    Bent = 1,
}
