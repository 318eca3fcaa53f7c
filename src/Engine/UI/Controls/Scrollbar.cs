using Engine.Scene.Saving;

namespace Engine.UI.Controls;

/// <summary>Shows which part of something long is seen, and moves it.</summary>
[ForScripts]
public class Scrollbar : SlideControl
{
    /// <summary>0 at the beginning, 1 at the end.</summary>
    /// <remarks>Code may set values beyond both: a list that is pulled past its end reports so, and must get them back.</remarks>
    [Saved]
    public float Value
    {
        get;
        set
        {
            if (field == value || float.IsNaN(value))
                return;
            field = value;
            ShowValue();
            if (IsInWorld)
                OnValueChanged.Invoke(value);
        }
    }

    /// <summary>The length of the handle as a fraction of the bar.</summary>
    [Saved]
    public float Size { get; set => Set(ref field, Scalar.Clamp01(value)); } = 0.2f;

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
