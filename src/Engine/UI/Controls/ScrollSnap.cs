using Engine.Scene.Saving;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>A scroll view that always comes to rest on a page. Each active child of its content is one.</summary>
[ForScripts]
public abstract class ScrollSnap : ScrollRect
{
    /// <summary>Seconds that a page let go in motion still counts as moving on.</summary>
    private const float Momentum = 0.2f;

    private readonly int _axis;
    private float _speed;

    /// <param name="axis">0: the pages lie side by side; 1: one above the other.</param>
    private protected ScrollSnap(int axis)
    {
        _axis = axis;
        Horizontal = axis == 0;
        Vertical = axis == 1;
    }

    /// <summary>The page that is seen or on its way; the first is 0.</summary>
    [Saved]
    public int Page
    {
        get;
        set
        {
            if (Fields.Change(ref field, value))
                OnPageChanged.Invoke(value);
        }
    }

    /// <summary>About how many seconds a page needs to come.</summary>
    [Saved]
    public float Duration { get; set; } = 0.1f;

    /// <summary>Gives the new <see cref="Page"/>.</summary>
    [Saved]
    public UIEvent<int> OnPageChanged { get; set; } = new();

    public int PageCount
    {
        get
        {
            int count = 0;
            if (Content.Exists())
            {
                foreach (Transform child in Content.Children)
                    count += child is RectTransform { GameObject.ActiveSelf: true } ? 1 : 0;
            }
            return count;
        }
    }

    /// <summary>How much longer the content is than the view.</summary>
    private float Hidden => MathF.Max(ContentBox.Size[_axis] - View.Rect.Size[_axis], 0.01f);

    public override void OnEndDrag(PointerEventData data)
    {
        bool wasDragging = IsDragging;
        base.OnEndDrag(data);
        if (!wasDragging || IsDragging || !IsActive)
            return;
        ShowPageAt(GetNormalizedPosition(_axis) - Velocity[_axis] * Momentum / Hidden);
        StopMovement();
    }

    /// <summary>A notch of the wheel turns a page.</summary>
    public override void OnScroll(PointerEventData data)
        => Page = Math.Clamp(Page + (data.ScrollDelta.Y < 0f ? 1 : -1), 0, Math.Max(PageCount - 1, 0));

    public override void OnLateFrame()
    {
        if (IsActive && !IsDragging && PageCount is > 0 and var count)
        {
            Page = Math.Clamp(Page, 0, count - 1); // pages may have gone
            base.SetNormalizedPosition(Scalar.SmoothDamp(GetNormalizedPosition(_axis), PositionOf(Page), ref _speed, Duration, Clock.UnscaledFrameTime), _axis);
        }
        base.OnLateFrame();
    }

    /// <remarks>Scrollbars and scripts choose a page this way.</remarks>
    protected override void SetNormalizedPosition(float value, int axis)
    {
        base.SetNormalizedPosition(value, axis);
        if (axis == _axis)
            ShowPageAt(value);
    }

    private void ShowPageAt(float position)
    {
        if (PageCount is > 0 and var count)
            Page = Enumerable.Range(0, count).MinBy(page => MathF.Abs(PositionOf(page) - position));
    }

    /// <summary>The normalized position that shows a page in the middle, as far as the content reaches.</summary>
    private float PositionOf(int page)
    {
        foreach (Transform child in Content!.Children)
        {
            if (child is RectTransform { GameObject.ActiveSelf: true } shown && page-- == 0)
                return Scalar.Clamp01((BoxInView(shown).Center - View.Rect.Size / 2f - ContentBox.Min)[_axis] / Hidden);
        }
        return 0f;
    }
}
