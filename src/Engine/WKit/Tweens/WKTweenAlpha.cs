/*
 * Fades a widget by handing its base class a getter and a setter that keeps every written alpha
 * within 0 to 1.
 */
using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Fades a widget.</summary>
[ForScripts]
public sealed class WKTweenAlpha()
    : WKNumberTween<WKWidget>(1f, static target => target.Alpha, static (target, alpha) => target.Alpha = Scalar.Clamp01(alpha))
{
    public static WKTweenAlpha? Begin(GameObject target, float duration, float end) => Begin<WKTweenAlpha>(target, duration, end);
}
