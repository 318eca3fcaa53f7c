using Client.Fx.Surfaces;

namespace Bindings;

[Bind(typeof(CanYing), Only = "mat Play")]
[Bind(typeof(TweenShaderEffect), Only = "Begin ChangeHit ChangeColorData ReSaveAll Stop")]
public sealed partial class BoundClasses;
