using Engine.WKit.Tweens;

namespace Bindings;

[Bind(typeof(WKTweener))]
[Bind(typeof(WKTweenAlpha))]
[Bind(typeof(WKTweenColor))]
[Bind(typeof(WKTweenFieldOfView))]
[Bind(typeof(WKTweenHeight))]
[Bind(typeof(WKTweenOrthoSize))]
[Bind(typeof(WKTweenPosition))]
[Bind(typeof(WKTweenRotation))]
[Bind(typeof(WKTweenScale))]
[Bind(typeof(WKTweenTransform))]
[Bind(typeof(WKTweenVolume))]
[Bind(typeof(WKTweenWidth))]
[Bind(typeof(WKPlayTween))]
public sealed partial class BoundClasses;
