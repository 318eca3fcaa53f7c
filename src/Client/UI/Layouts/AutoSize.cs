using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Layouts;

/// <summary>Makes an element as large as all its children together.</summary>
/// <remarks>
/// Both directions add the children up, so an element whose children stand below each other has only its height set. Elements
/// around it that have this component too grow with it.
/// </remarks>
[ForScripts]
public sealed class AutoSize : UIComponent, ILayoutController
{
    public bool autoVertical = true;
    public bool autoHorizontal = true;

    /// <summary>The element; this object's own when none is set.</summary>
    public RectTransform? rectTransform;

    /// <summary>Whose padding and spacing are added; the group on this object when none is set.</summary>
    public LayoutGroup? layoutGrop;

    /// <summary>The one on the parent, which follows this one.</summary>
    public AutoSize? parentAutoSize;

    private bool _isReady;
    private bool _isUpdating;

    public override void OnStart()
    {
        _isReady = true;
        layoutGrop = layoutGrop.Exists() ? layoutGrop : GetComponent<LayoutGroup>();
        rectTransform = rectTransform.Exists() ? rectTransform : RectTransform;
        parentAutoSize = Transform.Parent?.GetComponent<AutoSize>();
        UpdateSize();
    }

    public void SetLayoutHorizontal()
    {
        if (_isReady)
            UpdateSize();
    }

    public void SetLayoutVertical() => SetLayoutHorizontal();

    public void UpdateSize()
    {
        if (_isUpdating || !rectTransform.Exists()) // scripts may have made a circle of parents
            return;
        Vector2 size = Vector2.Zero;
        int count = 0;
        for (int i = 0; i < rectTransform.ChildCount; i++)
        {
            if (rectTransform.GetChild(i) is not RectTransform { GameObject.ActiveSelf: true } child)
                continue;
            count++;
            size += SizeOf(child);
        }
        if (count == 0)
            size = rectTransform.GetComponent<ILayoutElement>() is { } own ? new(own.PreferredWidth, own.PreferredHeight) : rectTransform.Rect.Size;
        if (layoutGrop.Exists())
            size += new Vector2(layoutGrop.Padding.Horizontal, layoutGrop.Padding.Vertical);
        if (layoutGrop is HorizontalOrVerticalLayoutGroup { Spacing: var spacing })
            size += new Vector2(count * spacing);
        if (autoHorizontal)
            rectTransform.SetSize(0, size.X);
        if (autoVertical)
            rectTransform.SetSize(1, size.Y);
        _isUpdating = true;
        try
        {
            parentAutoSize.IfExists()?.UpdateSize();
        }
        finally
        {
            _isUpdating = false;
        }
    }

    /// <summary>What a child adds: its size, or what it would like to have if it is too low for its content.</summary>
    private Vector2 SizeOf(RectTransform child)
    {
        if (child.GetComponent<ContentSizeFitter>() is { } fitter)
        {
            if (autoHorizontal)
                fitter.SetLayoutHorizontal();
            if (autoVertical)
                fitter.SetLayoutVertical();
        }
        if (child.GetComponent<LayoutElement>() is { IgnoreLayout: true })
            return Vector2.Zero;
        return child.GetComponent<ILayoutElement>() is { } element && element.PreferredHeight > child.Rect.Height
            ? new(element.PreferredWidth, element.PreferredHeight)
            : child.Rect.Size;
    }
}
