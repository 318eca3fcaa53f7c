using Engine.Rendering.Views;

namespace Engine.WKit.Tweens;

/// <summary>Widens or narrows what the camera of an object sees, in degrees.</summary>
[ForScripts]
public sealed class WKTweenFieldOfView : WKNumberTween<Camera>
{
    public WKTweenFieldOfView() => from = to = 60f;

    public static WKTweenFieldOfView? Begin(GameObject target, float duration, float end) => Begin<WKTweenFieldOfView>(target, duration, end);

    protected override float Read(Camera target) => target.FieldOfView;

    protected override void Write(Camera target, float number) => target.FieldOfView = number;
}
