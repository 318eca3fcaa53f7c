using Client.Fx.Playing;

namespace Bindings;

[Bind(typeof(FxCacheMan))]
[Bind(typeof(FxOne))]
[Bind(typeof(FxDuration))]
[Bind(typeof(FXTweenScale))]
public sealed partial class BoundClasses;
