/*
 * Resolves the orientation to a row or a column in IsVertical and, while SplitSetting is on,
 * copies the settings of that direction over the common padding, spacing, alignment and expansion.
 * Two paths lead to the copy: a setter that changes a value, and Update, which compares directions
 * each frame because a turned screen calls no setter. Both then mark the layout dirty.
 */
using Engine.Device;
using Engine.UI.Layout;

namespace Client.UI.Layouts;

/// <summary>Lays out its children in a row or in a column, which may depend on how the screen is held.</summary>
[ForScripts]
public sealed class LinearLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    /// <summary>
    /// Null before the first Update, so that call applies the settings whatever the direction is.
    /// </summary>
    private LinearOrientation? _applied; // the direction of the last frame

    [Saved]
    public LinearOrientation Orientation { get; set => Change(ref field, value); }

    /// <summary>Whether each direction has settings of its own, which replace the common ones.</summary>
    [Saved]
    public bool SplitSetting { get; set => Change(ref field, value); }

    [Saved]
    public Padding horizontalPadding { get; set => Change(ref field, value); } = new();

    [Saved]
    public Padding verticalPadding { get; set => Change(ref field, value); } = new();

    [Saved]
    public float horizontalSpacing { get; set => Change(ref field, value); }

    [Saved]
    public float verticalSpacing { get; set => Change(ref field, value); }

    [Saved]
    public TextAnchor horizontalChildAlignment { get; set => Change(ref field, value); }

    [Saved]
    public TextAnchor verticalChildAlignment { get; set => Change(ref field, value); }

    [Saved]
    public bool horizontalChildForceExpandWidth { get; set => Change(ref field, value); } = true;

    [Saved]
    public bool verticalChildForceExpandWidth { get; set => Change(ref field, value); } = true;

    [Saved]
    public bool horizontalChildForceExpandHeight { get; set => Change(ref field, value); } = true;

    [Saved]
    public bool verticalChildForceExpandHeight { get; set => Change(ref field, value); } = true;

    /// <summary>
    /// A square screen counts as upright: at 1000 by 1000, AlongLongSide gives a column and
    /// AlongShortSide a row.
    /// </summary>
    protected override bool IsVertical => Orientation switch
    {
        LinearOrientation.AlongLongSide => Screen.Width <= Screen.Height,
        LinearOrientation.AlongShortSide => Screen.Width > Screen.Height,
        _ => Orientation == LinearOrientation.Vertical,
    };

    public override void OnFrame() => Update();

    /// <summary>Lays everything out anew if the direction has changed.</summary>
    public void Update()
    {
        // The resolved direction is compared, so a resize from 800 by 600 to 900 by 600 costs no
        // new layout.
        LinearOrientation direction = IsVertical ? LinearOrientation.Vertical : LinearOrientation.Horizontal;
        if (_applied == direction)
            return;
        _applied = direction;
        ApplySplitSetting();
        SetDirty();
    }

    private void Change<T>(ref T field, T value)
    {
        if (!Fields.Change(ref field, value))
            return;
        ApplySplitSetting();
        SetDirty();
    }

    private void ApplySplitSetting()
    {
        // Switching SplitSetting off leaves the values that were copied last; the earlier common
        // ones do not come back.
        if (!SplitSetting)
            return;
        bool isVertical = IsVertical;
        // While the split is on, values set directly on these common properties last only until
        // the next copy.
        Padding = isVertical ? verticalPadding : horizontalPadding;
        Spacing = isVertical ? verticalSpacing : horizontalSpacing;
        ChildAlignment = isVertical ? verticalChildAlignment : horizontalChildAlignment;
        ChildForceExpandWidth = isVertical ? verticalChildForceExpandWidth : horizontalChildForceExpandWidth;
        ChildForceExpandHeight = isVertical ? verticalChildForceExpandHeight : horizontalChildForceExpandHeight;
    }
}
