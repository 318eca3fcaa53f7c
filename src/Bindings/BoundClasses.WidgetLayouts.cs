using Engine.WKit.Layouts;

namespace Bindings;

[Bind(typeof(WKContainer))]
[Bind(typeof(UILayout))]
public sealed partial class BoundClasses;
