using Engine.Scene.Saving;
using Engine.UI.Canvases;

namespace Engine.UI.Layout;

/// <summary>Sets what room its object asks for, over what its content says.</summary>
[ForScripts]
public class LayoutElement : UIComponent, ILayoutElement, ILayoutIgnorer
{
    private bool _ignoreLayout;
    private float _minWidth = -1f, _minHeight = -1f;
    private float _preferredWidth = -1f, _preferredHeight = -1f;
    private float _flexibleWidth = -1f, _flexibleHeight = -1f;
    private int _layoutPriority = 1;

    /// <summary>Takes the object out of its parent's layout.</summary>
    [Saved]
    public bool IgnoreLayout
    {
        get => _ignoreLayout;
        set => Set(ref _ignoreLayout, value);
    }

    [Saved]
    public float MinWidth
    {
        get => _minWidth;
        set => Set(ref _minWidth, value);
    }

    [Saved]
    public float MinHeight
    {
        get => _minHeight;
        set => Set(ref _minHeight, value);
    }

    [Saved]
    public float PreferredWidth
    {
        get => _preferredWidth;
        set => Set(ref _preferredWidth, value);
    }

    [Saved]
    public float PreferredHeight
    {
        get => _preferredHeight;
        set => Set(ref _preferredHeight, value);
    }

    [Saved]
    public float FlexibleWidth
    {
        get => _flexibleWidth;
        set => Set(ref _flexibleWidth, value);
    }

    [Saved]
    public float FlexibleHeight
    {
        get => _flexibleHeight;
        set => Set(ref _flexibleHeight, value);
    }

    [Saved]
    public int LayoutPriority
    {
        get => _layoutPriority;
        set => Set(ref _layoutPriority, value);
    }

    public void CalculateLayoutInputHorizontal() { }

    public void CalculateLayoutInputVertical() { }

    public override void OnEnable() => SetDirty();

    public override void OnDisable() => Rebuilds.MarkLayout(RectTransform);

    public override void OnHierarchyChanged() => SetDirty();

    public override void OnAnimationApplied() => SetDirty();

    private void Set<T>(ref T field, T value)
    {
        if (!Fields.Change(ref field, value))
            return;
        SetDirty();
    }

    private void SetDirty()
    {
        if (IsActive)
            Rebuilds.MarkLayout(RectTransform);
    }
}
