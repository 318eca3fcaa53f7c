using Engine.Scene.Saving;
using Engine.UI.Elements;

namespace Engine.UI.Controls;

/// <summary>Chooses a number from 0 up to another one, or only shows one.</summary>
[ForScripts]
public class Slider : SlideControl
{
    private float _value;

    /// <summary>The part that is filled up to the value; a filled image fills itself, others are stretched.</summary>
    [Saved]
    public RectTransform? FillRect { get => field.IfExists(); set => Set(ref field, value); }

    [Saved]
    public float MaxValue
    {
        get;
        set
        {
            field = value;
            Value = _value;
            ShowValue();
        }
    } = 1f;

    [Saved]
    public float Value
    {
        get => _value;
        set => Set(value, notify: true);
    }

    protected override RectTransform? Marker => HandleRect ?? FillRect;

    /// <summary>Sets the value without raising the event.</summary>
    public void SetValueWithoutNotify(float value) => Set(value, notify: false);

    protected override void SetFraction(float fraction) => Value = MaxValue * fraction;

    protected override void Step(float direction) => Value += direction * MaxValue * 0.1f;

    protected override void ShowValue()
    {
        float fraction = MaxValue > 0f ? _value / MaxValue : 0f;
        if (FillRect is { } fill)
        {
            if (fill.GetComponent<Image>() is { Type: ImageType.Filled } image)
                image.FillAmount = fraction;
            else
                Stretch(fill, 0f, fraction);
        }
        if (HandleRect is { } handle)
            Stretch(handle, fraction, fraction);
    }

    private void Set(float value, bool notify)
    {
        if (float.IsNaN(value))
            return;
        value = Math.Clamp(value, 0f, MathF.Max(MaxValue, 0f));
        if (!Fields.Change(ref _value, value))
            return;
        ShowValue();
        if (notify && IsInWorld)
            OnValueChanged.Invoke(value);
    }
}
