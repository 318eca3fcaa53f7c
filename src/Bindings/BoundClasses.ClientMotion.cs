using Client.UI.Motion;

namespace Bindings;

[Bind(typeof(Dragable), Only = "OnBeginDrag OnDrag OnEndDrag")]
[Bind(typeof(DragGameObject))]
[Bind(typeof(DragImage))]
[Bind(typeof(EUITweenAlpha))]
[Bind(typeof(EUITweenImageFill))]
[Bind(typeof(EUITweenPosition))]
[Bind(typeof(EUITweenRotation))]
[Bind(typeof(EUITweenScale))]
[Bind(typeof(TweenRotation360))]
public sealed partial class BoundClasses;
