using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Chooses a number by dragging a handle, or only shows one.</summary>
public class Slider : Selectable, IDrag, IPotentialDrag
{
    private float _value, _minValue, _maxValue = 1f;
    private bool _wholeNumbers;
    private SlideDirection _direction;
    private RectTransform? _fillRect, _handleRect;
    private Vector2 _grabOffset;

    /// <summary>The part that is filled up to the value; a filled image fills itself, others are stretched.</summary>
    [Saved]
    public RectTransform? FillRect
    {
        get => _fillRect.Exists() ? _fillRect : null;
        set
        {
            _fillRect = value;
            ShowValue();
        }
    }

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

    [Saved]
    public float MinValue
    {
        get => _minValue;
        set
        {
            _minValue = value;
            Value = _value;
            ShowValue();
        }
    }

    [Saved]
    public float MaxValue
    {
        get => _maxValue;
        set
        {
            _maxValue = value;
            Value = _value;
            ShowValue();
        }
    }

    [Saved]
    public bool WholeNumbers
    {
        get => _wholeNumbers;
        set
        {
            _wholeNumbers = value;
            Value = _value;
        }
    }

    [Saved]
    public float Value
    {
        get => _wholeNumbers ? MathF.Round(_value) : _value;
        set => Set(value, notify: true);
    }

    /// <summary>The value as a fraction of the way from the lowest to the highest.</summary>
    public float NormalizedValue
    {
        get => _maxValue == _minValue ? 0f : Scalar.Clamp01((Value - _minValue) / (_maxValue - _minValue));
        set => Value = _minValue + (_maxValue - _minValue) * Scalar.Clamp01(value);
    }

    [Saved]
    public UIEvent<float> OnValueChanged { get; set; } = new();

    private int SlideAxis => _direction is SlideDirection.LeftToRight or SlideDirection.RightToLeft ? 0 : 1;

    private bool IsReversed => _direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    private float Step => _wholeNumbers ? 1f : (_maxValue - _minValue) * 0.1f;

    /// <summary>Sets the value without raising the event.</summary>
    public void SetValueWithoutNotify(float value) => Set(value, notify: false);

    public override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    public override void OnRectChanged()
    {
        base.OnRectChanged();
        ShowValue();
    }

    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data))
            return;
        base.OnPointerDown(data);
        _grabOffset = Vector2.Zero;
        if (HandleRect is { } handle && handle.ContainsScreenPoint(data.Position, data.PressCamera))
        {
            if (handle.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
                _grabOffset = local - handle.Rect.Center;
        }
        else
            Follow(data);
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (CanDrag(data))
            Follow(data);
    }

    public virtual void OnInitializePotentialDrag(PointerEventData data) => data.UseDragThreshold = false;

    /// <summary>Arrow keys along the slider change the value, the others lead to the neighbours.</summary>
    public override void OnMove(AxisEventData data)
    {
        float along = SlideAxis == 0 ? data.MoveVector.X : data.MoveVector.Y;
        if (along == 0f || !IsActive || !IsInteractable())
            base.OnMove(data);
        else
            Value += (IsReversed ? -along : along) * Step;
    }

    /// <summary>Takes a new value; a subclass may change what is allowed.</summary>
    protected virtual void Set(float value, bool notify)
    {
        if (float.IsNaN(value))
            return;
        value = Math.Clamp(value, MathF.Min(_minValue, _maxValue), MathF.Max(_minValue, _maxValue));
        value = _wholeNumbers ? MathF.Round(value) : value;
        if (_value == value)
            return;
        _value = value;
        ShowValue();
        if (notify && IsActiveAndEnabled)
            OnValueChanged.Invoke(Value);
    }

    private bool CanDrag(PointerEventData data) => IsActive && IsInteractable() && data.Button == PointerButton.Left;

    private void Follow(PointerEventData data)
    {
        if ((HandleRect ?? FillRect)?.Parent is not RectTransform track || track.Rect.Size[SlideAxis] <= 0f
            || !track.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            return;
        float place = Scalar.Clamp01((local - _grabOffset - track.Rect.Min)[SlideAxis] / track.Rect.Size[SlideAxis]);
        NormalizedValue = IsReversed ? 1f - place : place;
    }

    private void ShowValue()
    {
        float place = NormalizedValue;
        if (FillRect is { } fill)
        {
            if (fill.GetComponent<Image>() is { Type: ImageType.Filled } image)
                image.FillAmount = place;
            else
                Stretch(fill, IsReversed ? 1f - place : 0f, IsReversed ? 1f : place);
        }
        if (HandleRect is { } handle)
            Stretch(handle, IsReversed ? 1f - place : place, IsReversed ? 1f - place : place);
    }

    /// <summary>Sets the anchors along the slider; across it they fill the track.</summary>
    private void Stretch(RectTransform rect, float from, float to)
    {
        Vector2 min = Vector2.Zero, max = Vector2.One;
        min[SlideAxis] = from;
        max[SlideAxis] = to;
        rect.AnchorMin = min;
        rect.AnchorMax = max;
    }
}
