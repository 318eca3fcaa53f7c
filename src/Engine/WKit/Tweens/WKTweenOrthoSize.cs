/*
 * Hands its base class access to a camera's orthographic size, written just as it comes, neither
 * clamped nor rounded.
 */
using Engine.Rendering.Views;

namespace Engine.WKit.Tweens;

/// <summary>Changes how much a camera without perspective sees.</summary>
[ForScripts]
public sealed class WKTweenOrthoSize()
    : WKNumberTween<Camera>(5f, static target => target.OrthographicSize, static (target, size) => target.OrthographicSize = size)
{
    public static WKTweenOrthoSize? Begin(GameObject target, float duration, float end) => Begin<WKTweenOrthoSize>(target, duration, end);
}
