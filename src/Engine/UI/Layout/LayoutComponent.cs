using Engine.UI.Canvases;

namespace Engine.UI.Layout;

/// <summary>The base of components whose settings change the layout around them.</summary>
public abstract class LayoutComponent : UIComponent
{
    public override void OnEnable() => SetDirty();

    public override void OnDisable() => Rebuilds.MarkLayout(RectTransform);

    /// <summary>Has the layout worked out anew: in this frame, or in the next one when layouts are running now.</summary>
    protected void SetDirty()
    {
        if (IsActive)
            Rebuilds.MarkLayout(RectTransform);
    }

    protected void Set<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            SetDirty();
    }
}
