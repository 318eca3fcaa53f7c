using Engine.Scene.Saving;

namespace Engine.WKit.Controls;

/// <summary>Shows which part of something is seen, and moves it.</summary>
[ForScripts]
public sealed class WKScrollBar : WKSlider
{
    private float _grabOffset; // from the middle of the seen part to where the pointer holds it

    /// <summary>The part that is seen, 0 to 1.</summary>
    [Saved]
    public float Size
    {
        get;
        set
        {
            if (Fields.Change(ref field, Scalar.Clamp01(value)))
                RefreshNow();
        }
    } = 1f;

    private protected override (float From, float To) Covered => (Value * (1f - Size), Value * (1f - Size) + Size);

    /// <summary>A press on the seen part holds it there; one beside it brings its middle to the pointer.</summary>
    private protected override void Press(float fraction)
    {
        (float from, float to) = Covered;
        _grabOffset = fraction > from && fraction < to ? fraction - (from + to) / 2f : 0f;
        Drag(fraction);
    }

    private protected override void Drag(float fraction)
    {
        if (Size < 1f)
            Value = (fraction - _grabOffset - Size / 2f) / (1f - Size);
    }
}
