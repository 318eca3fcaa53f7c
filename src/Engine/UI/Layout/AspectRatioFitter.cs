/*
 * Resizes a rectangle to a set ratio, either from one of its own sides or from the parent's size.
 * Layout passes, enabling, rectangle and hierarchy changes and both setters all end in Fit, which
 * works at once instead of marking the layout for a later pass. The stored ratio stays finite and
 * within 0.001 to 1000, so Fit can divide by it.
 */
using Engine.Scene.Saving;

namespace Engine.UI.Layout;

/// <summary>Keeps the ratio of its own rectangle's width to its height.</summary>
[ForScripts]
public class AspectRatioFitter : UIComponent, ILayoutController
{
    private bool _isFitting;

    [Saved]
    public AspectMode AspectMode { get; set => Set(ref field, value); }

    /// <summary>Width divided by height.</summary>
    [Saved]
    public float AspectRatio { get; set => Set(ref field, float.IsFinite(value) ? Math.Clamp(value, 0.001f, 1000f) : field); } = 1f;

    public void SetLayoutHorizontal() => Fit();

    public void SetLayoutVertical() => Fit();

    public override void OnEnable() => Fit();

    public override void OnRectChanged() => Fit();

    public override void OnHierarchyChanged() => Fit();

    private void Set<T>(ref T field, T value)
    {
        field = value;
        Fit();
    }

    private void Fit()
    {
        // Resizing in here can raise OnRectChanged, which calls Fit again; the flag ends that
        // recursion.
        if (!IsActive || _isFitting)
            return;
        _isFitting = true;
        RectTransform rect = RectTransform;
        switch (AspectMode)
        {
            case AspectMode.WidthControlsHeight:
                rect.SetSize(1, rect.Rect.Width / AspectRatio);
                break;
            case AspectMode.HeightControlsWidth:
                rect.SetSize(0, rect.Rect.Height * AspectRatio);
                break;
            case AspectMode.FitInParent or AspectMode.EnvelopeParent when rect.Parent is RectTransform parent:
                Vector2 outer = parent.Rect.Size;
                // In a 200 by 100 parent with ratio 1, fitting gives 100 > 200 == true, so false:
                // the height is full and SizeDelta.X is 100 - 200 = -100. Enveloping gives true
                // and SizeDelta.Y is 200 - 100 = 100, a 200 by 200 square.
                bool isWidthFull = outer.Y * AspectRatio > outer.X == (AspectMode == AspectMode.FitInParent);
                rect.AnchorMin = Vector2.Zero;
                rect.AnchorMax = Vector2.One;
                rect.AnchoredPosition = Vector2.Zero;
                rect.SizeDelta = isWidthFull
                    ? new(0f, outer.X / AspectRatio - outer.Y)
                    : new(outer.Y * AspectRatio - outer.X, 0f);
                break;
        }
        _isFitting = false;
    }
}
