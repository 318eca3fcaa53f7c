using Engine.Scene.Saving;
using Engine.UI.Canvases;

namespace Engine.UI.Layout;

/// <summary>Makes its own rectangle as large as its content needs.</summary>
[ForScripts]
public class ContentSizeFitter : UIComponent, ILayoutController
{
    [Saved]
    public FitMode HorizontalFit
    {
        get;
        set
        {
            field = value;
            SetDirty();
        }
    }

    [Saved]
    public FitMode VerticalFit
    {
        get;
        set
        {
            field = value;
            SetDirty();
        }
    }

    public virtual void SetLayoutHorizontal() => Fit(0, HorizontalFit);

    public virtual void SetLayoutVertical() => Fit(1, VerticalFit);

    public override void OnEnable() => SetDirty();

    public override void OnDisable() => Rebuilds.MarkLayout(RectTransform);

    public override void OnRectChanged() => SetDirty();

    private void Fit(int axis, FitMode mode)
    {
        if (mode != FitMode.Unconstrained)
            RectTransform.SetSize(axis, mode == FitMode.MinSize ? LayoutSizes.Min(RectTransform, axis) : LayoutSizes.Preferred(RectTransform, axis));
    }

    private void SetDirty()
    {
        if (IsActive && !Rebuilds.IsLayoutRunning) // its own change of the size needs no second pass
            Rebuilds.MarkLayout(RectTransform);
    }
}
