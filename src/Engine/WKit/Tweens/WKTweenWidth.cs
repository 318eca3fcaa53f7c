using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Changes the width of a widget, by whole units.</summary>
[ForScripts]
public sealed class WKTweenWidth()
    : WKNumberTween<WKWidget>(100f, static target => target.Width, static (target, width) => target.Width = (int)MathF.Round(width))
{
    public static WKTweenWidth? Begin(GameObject target, float duration, float end) => Begin<WKTweenWidth>(target, duration, end);
}
