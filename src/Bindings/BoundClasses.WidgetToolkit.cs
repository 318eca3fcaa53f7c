using Engine.WKit;

namespace Bindings;

[Bind(typeof(WKPanel))]
public sealed partial class BoundClasses;
