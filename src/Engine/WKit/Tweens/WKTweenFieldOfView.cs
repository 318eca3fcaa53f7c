using Engine.Rendering.Views;

namespace Engine.WKit.Tweens;

/// <summary>Widens or narrows what the camera of an object sees, in degrees.</summary>
[ForScripts]
public sealed class WKTweenFieldOfView()
    : WKNumberTween<Camera>(60f, static target => target.FieldOfView, static (target, degrees) => target.FieldOfView = degrees)
{
    public static WKTweenFieldOfView? Begin(GameObject target, float duration, float end) => Begin<WKTweenFieldOfView>(target, duration, end);
}
