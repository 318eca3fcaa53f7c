using Engine.WKit.Layouts;

namespace Bindings;

[Bind(typeof(WKContainer))]
[Bind(typeof(UILayout))]
[Bind(typeof(WKGrid))]
[Bind(typeof(WKTable))]
[Bind(typeof(WKWrapContent))]
public sealed partial class BoundClasses;
