using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Changes the height of a widget, by whole units.</summary>
[ForScripts]
public sealed class WKTweenHeight()
    : WKNumberTween<WKWidget>(100f, static target => target.Height, static (target, height) => target.Height = (int)MathF.Round(height))
{
    public static WKTweenHeight? Begin(GameObject target, float duration, float end) => Begin<WKTweenHeight>(target, duration, end);
}
