using Client.Skills.Ranges;

namespace Bindings;

[Bind(typeof(RangeHelper))]
[Bind(typeof(RangeMatrix))]
public sealed partial class BoundClasses;
