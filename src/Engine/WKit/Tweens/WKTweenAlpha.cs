using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Fades a widget.</summary>
[ForScripts]
public sealed class WKTweenAlpha : WKNumberTween<WKWidget>
{
    public WKTweenAlpha() => from = to = 1f;

    public static WKTweenAlpha? Begin(GameObject target, float duration, float end) => Begin<WKTweenAlpha>(target, duration, end);

    protected override float Read(WKWidget target) => target.Alpha;

    protected override void Write(WKWidget target, float number) => target.Alpha = Scalar.Clamp01(number);
}
