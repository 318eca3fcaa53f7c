using Engine.Scene.Saving;
using Engine.UI.Elements;

namespace Engine.UI.Controls;

/// <summary>Chooses a number between two others, or only shows one.</summary>
[ForScripts]
public class Slider : SlideControl
{
    private float _value, _minValue, _maxValue = 1f;
    private bool _wholeNumbers;
    private RectTransform? _fillRect;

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
    public float MinValue
    {
        get => _minValue;
        set => SetLimit(ref _minValue, value);
    }

    [Saved]
    public float MaxValue
    {
        get => _maxValue;
        set => SetLimit(ref _maxValue, value);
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
        get => _value;
        set => Set(value, notify: true);
    }

    /// <summary>The value as a fraction of the way from the lowest to the highest.</summary>
    public float NormalizedValue
    {
        get => _maxValue == _minValue ? 0f : Scalar.Clamp01((_value - _minValue) / (_maxValue - _minValue));
        set => Value = _minValue + (_maxValue - _minValue) * Scalar.Clamp01(value);
    }

    protected override RectTransform? Marker => HandleRect ?? FillRect;

    /// <summary>Sets the value without raising the event.</summary>
    public void SetValueWithoutNotify(float value) => Set(value, notify: false);

    protected override void SetPlace(float place) => NormalizedValue = place;

    protected override void Step(float direction) => Value += direction * (_wholeNumbers ? 1f : (_maxValue - _minValue) * 0.1f);

    protected override void ShowValue()
    {
        float place = NormalizedValue;
        if (FillRect is { } fill)
        {
            if (fill.GetComponent<Image>() is { Type: ImageType.Filled } image)
                image.FillAmount = place;
            else
                Stretch(fill, 0f, place);
        }
        if (HandleRect is { } handle)
            Stretch(handle, place, place);
    }

    private void SetLimit(ref float limit, float value)
    {
        limit = value;
        Value = _value;
        ShowValue();
    }

    private void Set(float value, bool notify)
    {
        if (float.IsNaN(value))
            return;
        value = Math.Clamp(value, MathF.Min(_minValue, _maxValue), MathF.Max(_minValue, _maxValue));
        value = _wholeNumbers ? MathF.Round(value) : value;
        if (!Fields.Change(ref _value, value))
            return;
        ShowValue();
        if (notify && IsInWorld)
            OnValueChanged.Invoke(value);
    }
}
