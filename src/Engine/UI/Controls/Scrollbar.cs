using Engine.Scene.Saving;

namespace Engine.UI.Controls;

/// <summary>Shows which part of something long is seen, and moves it.</summary>
[ForScripts]
public class Scrollbar : SlideControl
{
    private float _value, _size = 0.2f;

    /// <summary>0 at the beginning, 1 at the end.</summary>
    /// <remarks>Code may set values beyond both: a list that is pulled past its end reports so, and must get them back.</remarks>
    [Saved]
    public float Value
    {
        get => _value;
        set
        {
            if (_value == value || float.IsNaN(value))
                return;
            _value = value;
            ShowValue();
            if (IsInWorld)
                OnValueChanged.Invoke(value);
        }
    }

    /// <summary>The length of the handle as a fraction of the bar.</summary>
    [Saved]
    public float Size
    {
        get => _size;
        set
        {
            value = Scalar.Clamp01(value);
            if (Fields.Change(ref _size, value))
                ShowValue();
        }
    }

    protected override void SetFraction(float fraction)
    {
        if (Size < 1f)
            Value = Scalar.Clamp01((fraction - Size / 2f) / (1f - Size));
    }

    protected override void Step(float direction) => Value = Scalar.Clamp01(Value + direction * 0.1f);

    protected override void ShowValue()
    {
        float start = Scalar.Clamp01(Value) * (1f - Size);
        if (HandleRect is { } handle)
            Stretch(handle, start, start + Size);
    }
}
