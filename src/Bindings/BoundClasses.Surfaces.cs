using Client.Fx.Surfaces;

namespace Bindings;

[Bind(typeof(TweenShaderEffect), Only = "Begin ChangeHit ChangeColorData ReSaveAll Stop")]
public sealed partial class BoundClasses;
