namespace Engine.UI.Canvases;

/// <summary>What happens on a screen whose sides have another ratio than those of the reference resolution.</summary>
public enum ScreenMatch
{
    /// <summary>Something between the scales of both sides, see <see cref="CanvasScaler.MatchWidthOrHeight"/>.</summary>
    WidthOrHeight,

    /// <summary>The canvas grows along one side, so that all of the reference resolution is seen.</summary>
    Expand,

    /// <summary>The canvas shrinks along one side, so that nothing beyond the reference resolution is seen.</summary>
    Shrink,
}
