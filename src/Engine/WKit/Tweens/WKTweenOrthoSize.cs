using Engine.Rendering.Views;

namespace Engine.WKit.Tweens;

/// <summary>Changes how much a camera without perspective sees.</summary>
[ForScripts]
public sealed class WKTweenOrthoSize : WKNumberTween<Camera>
{
    public WKTweenOrthoSize() => from = to = 5f;

    public static WKTweenOrthoSize? Begin(GameObject target, float duration, float end) => Begin<WKTweenOrthoSize>(target, duration, end);

    protected override float Read(Camera target) => target.OrthographicSize;

    protected override void Write(Camera target, float number) => target.OrthographicSize = number;
}
