using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Changes the width of a widget, by whole units.</summary>
[ForScripts]
public sealed class WKTweenWidth : WKNumberTween<WKWidget>
{
    public WKTweenWidth() => from = to = 100f;

    public static WKTweenWidth? Begin(GameObject target, float duration, float end) => Begin<WKTweenWidth>(target, duration, end);

    protected override float Read(WKWidget target) => target.Width;

    protected override void Write(WKWidget target, float number) => target.Width = (int)MathF.Round(number);
}
