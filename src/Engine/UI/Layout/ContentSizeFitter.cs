using Engine.Scene.Saving;
using Engine.UI.Canvases;

namespace Engine.UI.Layout;

/// <summary>Makes its own rectangle as large as its content needs.</summary>
[ForScripts]
public class ContentSizeFitter : LayoutComponent, ILayoutController
{
    [Saved]
    public FitMode HorizontalFit { get; set => Set(ref field, value); }

    [Saved]
    public FitMode VerticalFit { get; set => Set(ref field, value); }

    public virtual void SetLayoutHorizontal() => Fit(0, HorizontalFit);

    public virtual void SetLayoutVertical() => Fit(1, VerticalFit);

    public override void OnRectChanged()
    {
        if (!Rebuilds.IsLayoutRunning) // its own change of the size needs no second pass
            SetDirty();
    }

    private void Fit(int axis, FitMode mode)
    {
        if (mode != FitMode.Unconstrained)
            RectTransform.SetSize(axis, mode == FitMode.MinSize ? LayoutSizes.Min(RectTransform, axis) : LayoutSizes.Preferred(RectTransform, axis));
    }
}
