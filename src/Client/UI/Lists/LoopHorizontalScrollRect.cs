using Engine.UI.Layout;

namespace Client.UI.Lists;

/// <summary>A long list from left to right.</summary>
[ForScripts]
public sealed class LoopHorizontalScrollRect : LoopScrollRect
{
    protected override int ListAxis => 0;

    protected override GridConstraint LineConstraint => GridConstraint.FixedRowCount;
}
