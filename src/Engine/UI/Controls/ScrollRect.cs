using Engine.Scene.Saving;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Moves large content about behind a smaller view: by dragging, with the wheel, with scrollbars and with momentum.</summary>
/// <remarks>The base has no mask: the viewport's object carries one.</remarks>
[ForScripts]
public class ScrollRect : UIComponent, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    private int? _pointer; // that the content follows: of two fingers the last one
    private Vector2 _dragStart, _contentStart; // in the view's space
    private Vector2 _lastPosition;
    private Rect _lastView, _lastContent;
    private bool _isSettingBars;
    private bool _hasNewContent;

    [Saved]
    public RectTransform? Content { get; set; }

    /// <summary>What the content is seen through; this object's own rectangle when none is set.</summary>
    [Saved]
    public RectTransform? Viewport { get; set; }

    [Saved]
    public bool Horizontal { get; set; } = true;

    [Saved]
    public bool Vertical { get; set; } = true;

    [Saved("m_MovementType")]
    public ScrollMovement Movement { get; set; } = ScrollMovement.Elastic;

    /// <summary>About how many seconds the content needs to spring back.</summary>
    [Saved]
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content goes on moving when it is let go.</summary>
    [Saved]
    public bool Inertia { get; set; } = true;

    /// <summary>The part of the speed that is left after a second.</summary>
    [Saved]
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>What the movement of the wheel is multiplied with.</summary>
    [Saved]
    public float ScrollSensitivity { get; set; } = 1f;

    [Saved]
    public Scrollbar? HorizontalScrollbar
    {
        get => field.IfExists();
        set => SetBar(ref field, value, OnHorizontalBarMoved);
    }

    [Saved]
    public Scrollbar? VerticalScrollbar
    {
        get => field.IfExists();
        set => SetBar(ref field, value, OnVerticalBarMoved);
    }

    [Saved]
    public ScrollbarVisibility HorizontalScrollbarVisibility { get; set; }

    [Saved]
    public ScrollbarVisibility VerticalScrollbarVisibility { get; set; }

    /// <summary>Between the view and the bar when that takes room from it.</summary>
    [Saved]
    public float HorizontalScrollbarSpacing { get; set; }

    /// <inheritdoc cref="HorizontalScrollbarSpacing"/>
    [Saved]
    public float VerticalScrollbarSpacing { get; set; }

    /// <summary>Gives the new <see cref="NormalizedPosition"/>.</summary>
    [Saved]
    public UIEvent<Vector2> OnValueChanged { get; set; } = new();

    /// <summary>In units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Whether the content is being dragged.</summary>
    public bool IsDragging => _pointer is not null;

    /// <summary>(0, 0) shows the lower left of the content, (1, 1) the upper right.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set
        {
            SetNormalizedPosition(value.X, 0);
            SetNormalizedPosition(value.Y, 1);
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => GetNormalizedPosition(0);
        set => SetNormalizedPosition(value, 0);
    }

    public float VerticalNormalizedPosition
    {
        get => GetNormalizedPosition(1);
        set => SetNormalizedPosition(value, 1);
    }

    public override bool IsActive => base.IsActive && Content.Exists();

    protected RectTransform View => Viewport.Exists() ? Viewport : RectTransform;

    /// <summary>The content's box in the view's own space.</summary>
    protected Rect ContentBox => Content.Exists() ? BoxInView(Content) : default;

    /// <summary>How far the content gives way when it is pulled past its end; 1 is usual.</summary>
    protected virtual float Give => 1f;

    public void StopMovement() => Velocity = Vector2.Zero;

    public override void OnEnable()
    {
        HorizontalScrollbar?.OnValueChanged.AddListener(OnHorizontalBarMoved);
        VerticalScrollbar?.OnValueChanged.AddListener(OnVerticalBarMoved);
    }

    public override void OnDisable()
    {
        HorizontalScrollbar?.OnValueChanged.RemoveListener(OnHorizontalBarMoved);
        VerticalScrollbar?.OnValueChanged.RemoveListener(OnVerticalBarMoved);
        _pointer = null;
        StopMovement();
    }

    public virtual void OnInitializePotentialDrag(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            StopMovement();
    }

    public virtual void OnBeginDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Left || !IsActive)
            return;
        View.TryGetLocalPoint(data.Position, data.PressCamera, out _dragStart);
        _contentStart = Content!.AnchoredPosition;
        _pointer = data.PointerId;
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (_pointer != data.PointerId || !IsActive
            || !View.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            return;
        PrepareMove(_contentStart + local - _dragStart - Content!.AnchoredPosition);
        Vector2 position = _contentStart + local - _dragStart;
        Vector2 offset = OffsetIntoView(position - Content.AnchoredPosition);
        position += offset;
        if (Movement == ScrollMovement.Elastic)
        {
            Vector2 view = View.Rect.Size;
            position -= new Vector2(Stretch(offset.X, view.X), Stretch(offset.Y, view.Y)) * Give;
        }
        MoveContent(position);
    }

    public virtual void OnEndDrag(PointerEventData data)
    {
        if (_pointer == data.PointerId)
            _pointer = null;
    }

    public virtual void OnScroll(PointerEventData data)
    {
        if (!IsActive)
            return;
        Vector2 delta = new(data.ScrollDelta.X, -data.ScrollDelta.Y);
        // A wheel that turns one way only moves whatever can move.
        if (Vertical && !Horizontal)
            delta = new(0f, MathF.Abs(delta.X) > MathF.Abs(delta.Y) ? delta.X : delta.Y);
        else if (Horizontal && !Vertical)
            delta = new(MathF.Abs(delta.Y) > MathF.Abs(delta.X) ? delta.Y : delta.X, 0f);
        Vector2 change = delta * ScrollSensitivity;
        PrepareMove(change);
        if (Movement != ScrollMovement.Free)
            change += OffsetIntoView(change);
        StopMovement();
        MoveContent(Content!.AnchoredPosition + change);
    }

    public override void OnLateFrame()
    {
        if (!IsActive)
            return;
        PrepareMove(Vector2.Zero);
        ShowBars();
        float seconds = Clock.UnscaledFrameTime;
        Vector2 offset = OffsetIntoView(Vector2.Zero);
        if (!IsDragging && seconds > 0f && (offset != Vector2.Zero || Velocity != Vector2.Zero))
            Glide(offset, seconds);
        if (IsDragging && Inertia && seconds > 0f)
            Velocity = Vector2.Lerp(Velocity, (Content!.AnchoredPosition - _lastPosition) / seconds, Scalar.Clamp01(seconds * 10f));

        Rect view = View.Rect, content = ContentInView();
        if (!_hasNewContent && view == _lastView && content == _lastContent && Content!.AnchoredPosition == _lastPosition)
            return;
        _hasNewContent = false;
        (_lastView, _lastContent, _lastPosition) = (view, content, Content!.AnchoredPosition);
        UpdateBars(OffsetIntoView(Vector2.Zero));
        OnValueChanged.Invoke(NormalizedPosition);
    }

    /// <summary>Runs before the content moves, and each frame: a list that makes its content as it goes adds what will be seen.</summary>
    /// <remarks>The move may be cut short afterwards.</remarks>
    protected virtual void PrepareMove(Vector2 change) { }

    /// <summary>Moves the content without the player's doing, in the middle of a drag too, and without giving it speed.</summary>
    protected void ShiftContent(Vector2 change)
    {
        Content!.AnchoredPosition += change;
        _lastPosition += change;
        _contentStart += change;
    }

    /// <summary>Has the scrollbars set and the event raised in this frame, even if the content has its old size and place.</summary>
    protected void MarkNewContent() => _hasNewContent = true;

    /// <summary>The box of a part of the content in the view's own space.</summary>
    protected Rect BoxInView(RectTransform part) => part.Rect.Transform(part.LocalToWorld * View.WorldToLocal);

    /// <summary>Moves the content, as far as it may move.</summary>
    protected virtual void MoveContent(Vector2 position)
    {
        Vector2 current = Content!.AnchoredPosition;
        position = new(Horizontal ? position.X : current.X, Vertical ? position.Y : current.Y);
        if (position != current)
            Content.AnchoredPosition = position;
    }

    /// <summary>Rubber band: the content gives way less and less the further it is pulled.</summary>
    private static float Stretch(float over, float viewSize)
        => viewSize <= 0f ? 0f : (1f - 1f / (MathF.Abs(over) * 0.55f / viewSize + 1f)) * viewSize * MathF.Sign(over);

    private void Glide(Vector2 offset, float seconds)
    {
        Vector2 position = Content!.AnchoredPosition, velocity = Velocity;
        for (int axis = 0; axis < 2; axis++)
        {
            float speed = velocity[axis];
            if (Movement == ScrollMovement.Elastic && offset[axis] != 0f)
            {
                float target = position[axis] + offset[axis];
                position[axis] = Scalar.SmoothDamp(position[axis], target, ref speed, Elasticity, seconds);
                if (MathF.Abs(speed) < 1f && MathF.Abs(position[axis] - target) < 0.1f)
                    (position[axis], speed) = (target, 0f);
            }
            else if (Inertia)
            {
                speed *= MathF.Pow(DecelerationRate, seconds);
                speed = MathF.Abs(speed) < 1f ? 0f : speed;
                position[axis] += speed * seconds;
            }
            else
                speed = 0f;
            velocity[axis] = speed;
        }
        Velocity = velocity;
        Vector2 change = position - Content.AnchoredPosition;
        PrepareMove(change);
        if (Movement == ScrollMovement.Clamped)
            change += OffsetIntoView(change);
        MoveContent(Content.AnchoredPosition + change);
    }

    /// <summary>As <see cref="ContentBox"/>, but never smaller than the view.</summary>
    private Rect ContentInView()
    {
        if (!Content.Exists())
            return default;
        Rect view = View.Rect, box = ContentBox;
        Vector2 missing = Vector2.Max(view.Size - box.Size, Vector2.Zero);
        return new(box.Min - missing * Content.Pivot, box.Size + missing);
    }

    /// <summary>How far the content has to move back to fill the view, after a move.</summary>
    private Vector2 OffsetIntoView(Vector2 move)
    {
        Vector2 offset = Vector2.Zero;
        if (Movement == ScrollMovement.Free)
            return offset;
        Rect view = View.Rect, content = ContentInView();
        Vector2 min = content.Min + move, max = content.Max + move;
        if (Horizontal)
            offset.X = min.X > view.XMin + 0.001f ? view.XMin - min.X : max.X < view.XMax - 0.001f ? view.XMax - max.X : 0f;
        if (Vertical)
            offset.Y = max.Y < view.YMax - 0.001f ? view.YMax - max.Y : min.Y > view.YMin + 0.001f ? view.YMin - min.Y : 0f;
        return offset;
    }

    protected virtual float GetNormalizedPosition(int axis)
    {
        Rect view = View.Rect, content = ContentInView();
        float hidden = content.Size[axis] - view.Size[axis];
        return hidden <= 0.01f ? (view.Min[axis] > content.Min[axis] ? 1f : 0f) : (view.Min[axis] - content.Min[axis]) / hidden;
    }

    protected virtual void SetNormalizedPosition(float value, int axis)
    {
        if (!Content.Exists() || float.IsNaN(value))
            return;
        Rect view = View.Rect, content = ContentInView();
        float hidden = content.Size[axis] - view.Size[axis];
        float change = view.Min[axis] - value * hidden - content.Min[axis];
        if (MathF.Abs(change) < 0.01f)
            return;
        Vector2 position = Content.AnchoredPosition, velocity = Velocity;
        position[axis] += change;
        velocity[axis] = 0f;
        Content.AnchoredPosition = position;
        Velocity = velocity;
    }

    private void SetBar(ref Scrollbar? field, Scrollbar? value, Action<float> listener)
    {
        field.IfExists()?.OnValueChanged.RemoveListener(listener);
        field = value;
        if (value.Exists() && IsActiveAndEnabled)
            value.OnValueChanged.AddListener(listener);
    }

    private void OnHorizontalBarMoved(float value)
    {
        if (!_isSettingBars)
            SetNormalizedPosition(value, 0);
    }

    private void OnVerticalBarMoved(float value)
    {
        if (!_isSettingBars)
            SetNormalizedPosition(value, 1);
    }

    private void UpdateBars(Vector2 offset)
    {
        _isSettingBars = true;
        UpdateBar(HorizontalScrollbar, 0, offset.X);
        UpdateBar(VerticalScrollbar, 1, offset.Y);
        _isSettingBars = false;
    }

    /// <summary>The part of the content that is seen.</summary>
    protected virtual float GetBarSize(int axis, float offset)
    {
        float content = ContentInView().Size[axis];
        return content > 0f ? (View.Rect.Size[axis] - MathF.Abs(offset)) / content : 1f;
    }

    private void UpdateBar(Scrollbar? bar, int axis, float offset)
    {
        if (bar is null)
            return;
        bar.Size = GetBarSize(axis, offset);
        bar.Value = GetNormalizedPosition(axis);
    }

    /// <summary>Shows the bars that are needed. Those that want room for themselves get it from the view and from each other's end.</summary>
    protected void ShowBars()
    {
        if (HorizontalScrollbar is null && VerticalScrollbar is null)
            return;
        bool canMakeRoom = IsPart(View) && IsPart(HorizontalScrollbar?.RectTransform) && IsPart(VerticalScrollbar?.RectTransform);
        bool acrossTakesRoom = canMakeRoom && HorizontalScrollbar is not null && HorizontalScrollbarVisibility == ScrollbarVisibility.AutoHideExpandView;
        bool upTakesRoom = canMakeRoom && VerticalScrollbar is not null && VerticalScrollbarVisibility == ScrollbarVisibility.AutoHideExpandView;
        float below = acrossTakesRoom ? HorizontalScrollbar!.RectTransform.Rect.Height + HorizontalScrollbarSpacing : 0f;
        float beside = upTakesRoom ? VerticalScrollbar!.RectTransform.Rect.Width + VerticalScrollbarSpacing : 0f;

        Vector2 room = acrossTakesRoom || upTakesRoom ? RectTransform.Rect.Size : View.Rect.Size;
        bool isHigh = Overflows(1, room.Y), isWide = Overflows(0, room.X - (isHigh ? beside : 0f));
        isHigh = isHigh || (isWide && Overflows(1, room.Y - below));
        ShowBar(HorizontalScrollbar, HorizontalScrollbarVisibility, isWide);
        ShowBar(VerticalScrollbar, VerticalScrollbarVisibility, isHigh);
        if (!acrossTakesRoom && !upTakesRoom)
            return;
        (below, beside) = (isWide ? below : 0f, isHigh ? beside : 0f);
        Span(View, 0, 0f, beside);
        Span(View, 1, below, 0f);
        if (upTakesRoom && HorizontalScrollbar is { } across)
            Span(across.RectTransform, 0, 0f, beside);
        if (acrossTakesRoom && VerticalScrollbar is { } up)
            Span(up.RectTransform, 1, below, 0f);
    }

    private static void ShowBar(Scrollbar? bar, ScrollbarVisibility visibility, bool isNeeded)
    {
        if (visibility != ScrollbarVisibility.Always)
            bar?.GameObject.SetActive(isNeeded);
    }

    /// <summary>Stretches a part of this object along one axis, but for a margin at each end.</summary>
    private static void Span(RectTransform part, int axis, float low, float high)
    {
        (Vector2 min, Vector2 max, Vector2 size, Vector2 position) = (part.AnchorMin, part.AnchorMax, part.SizeDelta, part.AnchoredPosition);
        (min[axis], max[axis], size[axis]) = (0f, 1f, -low - high);
        position[axis] = low + size[axis] * part.Pivot[axis];
        (part.AnchorMin, part.AnchorMax, part.SizeDelta, part.AnchoredPosition) = (min, max, size, position);
    }

    private bool IsPart(RectTransform? part) => part is null || part.Parent == Transform;

    /// <summary>Whether the content would be larger than a view of some size; stretched content grows with the view.</summary>
    private bool Overflows(int axis, float view)
    {
        float stretch = Content.Exists() ? Content.AnchorMax[axis] - Content.AnchorMin[axis] : 0f;
        return ContentBox.Size[axis] + (view - View.Rect.Size[axis]) * stretch - view > 0.01f;
    }
}
