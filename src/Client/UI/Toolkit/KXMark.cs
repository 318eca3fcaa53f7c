using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Marks one of several equal steps from a place to the right edge of the screen.</summary>
public sealed class KXMark : ScreenEdgeWidget
{
    public int index;

    /// <summary>The number of the last step, which is at the edge.</summary>
    public int maxIndex = 1;

    /// <summary>The place of step 0 in the parent's space.</summary>
    public int offset;

    private protected override void Follow(WKWidget widget, Vector3 edge)
    {
        if (maxIndex == 0)
            return;
        float right = (Transform.Parent?.InverseTransformPoint(edge) ?? edge).X;
        Transform.LocalPosition = Transform.LocalPosition with { X = offset + (right - offset) * index / maxIndex };
    }
}
