using Client.Fx.Reflections;

namespace Bindings;

[Bind(typeof(ReflectionFx))]
public sealed partial class BoundClasses;
