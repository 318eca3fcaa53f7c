using Engine.UI.Layout;

namespace Client.UI.Lists;

/// <summary>A long list from top to bottom.</summary>
[ForScripts]
public sealed class LoopVerticalScrollRect : LoopScrollRect
{
    protected override int ListAxis => 1;

    protected override GridConstraint LineConstraint => GridConstraint.FixedColumnCount;
}
