/*
 * Holds layout sizes set by hand, which LayoutSizes reads along with those of other elements on
 * the object. A changed setting marks the layout through Set, and IgnoreLayout makes a parent
 * LayoutGroup leave the object out when it collects children.
 */
using Engine.Scene.Saving;

namespace Engine.UI.Layout;

/// <summary>Sets what room its object asks for, over what its content says.</summary>
[ForScripts]
public class LayoutElement : LayoutComponent, ILayoutElement, ILayoutIgnorer
{
    /// <summary>Takes the object out of its parent's layout.</summary>
    [Saved]
    public bool IgnoreLayout { get; set => Set(ref field, value); }

    /// <summary>
    /// Negative means no opinion, so lookups fall through to other elements; 0 is a real value and
    /// overrides them.
    /// </summary>
    [Saved]
    public float MinWidth { get; set => Set(ref field, value); } = -1f;

    [Saved]
    public float MinHeight { get; set => Set(ref field, value); } = -1f;

    [Saved]
    public float PreferredWidth { get; set => Set(ref field, value); } = -1f;

    [Saved]
    public float PreferredHeight { get; set => Set(ref field, value); } = -1f;

    [Saved]
    public float FlexibleWidth { get; set => Set(ref field, value); } = -1f;

    [Saved]
    public float FlexibleHeight { get; set => Set(ref field, value); } = -1f;

    /// <summary>
    /// The default outranks a LayoutGroup on the same object, whose priority is 0 unless
    /// overridden.
    /// </summary>
    [Saved]
    public int LayoutPriority { get; set => Set(ref field, value); } = 1;

    public void CalculateLayoutInputHorizontal() { }

    public void CalculateLayoutInputVertical() { }

    public override void OnHierarchyChanged() => SetDirty();

    public override void OnAnimationApplied() => SetDirty();
}
