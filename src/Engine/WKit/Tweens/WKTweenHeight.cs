using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Changes the height of a widget, by whole units.</summary>
[ForScripts]
public sealed class WKTweenHeight : WKNumberTween<WKWidget>
{
    public WKTweenHeight() => from = to = 100f;

    public static WKTweenHeight? Begin(GameObject target, float duration, float end) => Begin<WKTweenHeight>(target, duration, end);

    protected override float Read(WKWidget target) => target.Height;

    protected override void Write(WKWidget target, float number) => target.Height = (int)MathF.Round(number);
}
