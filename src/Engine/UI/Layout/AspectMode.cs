/*
 * Selects which side AspectRatioFitter derives from the other, or how it measures itself against
 * the parent.
 */
namespace Engine.UI.Layout;

public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,
    FitInParent,
    EnvelopeParent,
}
