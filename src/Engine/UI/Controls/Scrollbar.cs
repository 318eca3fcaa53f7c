using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Shows which part of something long is seen, and moves it.</summary>
public class Scrollbar : Selectable, IBeginDrag, IDrag, IPotentialDrag
{
    private float _value, _size = 0.2f;
    private int _numberOfSteps;
    private SlideDirection _direction;
    private RectTransform? _handleRect;
    private Vector2 _grabOffset;
    private bool _isDragging;

    [Saved]
    public RectTransform? HandleRect
    {
        get => _handleRect.Exists() ? _handleRect : null;
        set
        {
            _handleRect = value;
            ShowValue();
        }
    }

    [Saved]
    public SlideDirection Direction
    {
        get => _direction;
        set
        {
            _direction = value;
            ShowValue();
        }
    }

    /// <summary>0 at the beginning, 1 at the end.</summary>
    /// <remarks>Code may set values beyond both: a list that is pulled past its end reports so, and must get them back.</remarks>
    [Saved]
    public float Value
    {
        get => _numberOfSteps > 1 ? MathF.Round(_value * (_numberOfSteps - 1)) / (_numberOfSteps - 1) : _value;
        set => Set(value, notify: true);
    }

    /// <summary>The length of the handle as a fraction of the bar.</summary>
    [Saved]
    public float Size
    {
        get => _size;
        set
        {
            value = Scalar.Clamp01(value);
            if (_size == value)
                return;
            _size = value;
            ShowValue();
        }
    }

    /// <summary>How many values there are; 0 for any.</summary>
    [Saved]
    public int NumberOfSteps
    {
        get => _numberOfSteps;
        set
        {
            _numberOfSteps = value;
            ShowValue();
        }
    }

    [Saved]
    public UIEvent<float> OnValueChanged { get; set; } = new();

    private int SlideAxis => _direction is SlideDirection.LeftToRight or SlideDirection.RightToLeft ? 0 : 1;

    private bool IsReversed => _direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    /// <summary>Sets the value without raising the event.</summary>
    public void SetValueWithoutNotify(float value) => Set(value, notify: false);

    public override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    /// <summary>A press beside the handle brings the handle there.</summary>
    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data))
            return;
        base.OnPointerDown(data);
        _grabOffset = Vector2.Zero;
        if (HandleRect is not { } handle)
            return;
        if (!handle.ContainsScreenPoint(data.Position, data.PressCamera))
            Follow(data);
        if (handle.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            _grabOffset = local - handle.Rect.Center;
    }

    public virtual void OnBeginDrag(PointerEventData data) => _isDragging = CanDrag(data) && HandleRect is not null;

    public virtual void OnDrag(PointerEventData data)
    {
        if (_isDragging && CanDrag(data))
            Follow(data);
    }

    public virtual void OnInitializePotentialDrag(PointerEventData data) => data.UseDragThreshold = false;

    public override void OnMove(AxisEventData data)
    {
        float along = SlideAxis == 0 ? data.MoveVector.X : data.MoveVector.Y;
        if (along == 0f || !IsActive || !IsInteractable())
            base.OnMove(data);
        else
            Value = Scalar.Clamp01(Value + (IsReversed ? -along : along) * (_numberOfSteps > 1 ? 1f / (_numberOfSteps - 1) : 0.1f));
    }

    private bool CanDrag(PointerEventData data) => IsActive && IsInteractable() && data.Button == PointerButton.Left;

    private void Set(float value, bool notify)
    {
        if (_value == value || float.IsNaN(value))
            return;
        _value = value;
        ShowValue();
        if (notify && IsActiveAndEnabled)
            OnValueChanged.Invoke(Value);
    }

    private void Follow(PointerEventData data)
    {
        if (HandleRect?.Parent is not RectTransform track || !track.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            return;
        float length = track.Rect.Size[SlideAxis], room = length * (1f - Size);
        if (room <= 0f)
            return;
        float start = (local - _grabOffset - track.Rect.Min)[SlideAxis] - length * Size / 2f;
        float place = Scalar.Clamp01(start / room);
        Value = IsReversed ? 1f - place : place;
    }

    private void ShowValue()
    {
        if (HandleRect is not { } handle)
            return;
        float start = Scalar.Clamp01(Value) * (1f - Size);
        Vector2 min = Vector2.Zero, max = Vector2.One;
        (min[SlideAxis], max[SlideAxis]) = IsReversed ? (1f - start - Size, 1f - start) : (start, start + Size);
        handle.AnchorMin = min;
        handle.AnchorMax = max;
    }
}
