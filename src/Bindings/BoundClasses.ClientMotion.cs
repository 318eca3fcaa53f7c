using Client.UI.Motion;

namespace Bindings;

[Bind(typeof(EUITweenAlpha))]
[Bind(typeof(EUITweenImageFill))]
[Bind(typeof(EUITweenPosition))]
[Bind(typeof(EUITweenRotation))]
[Bind(typeof(EUITweenScale))]
public sealed partial class BoundClasses;
