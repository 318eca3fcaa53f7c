using Engine.WKit.Controls;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Makes a widget reach to the right edge of the screen; a progress bar around it follows.</summary>
public sealed class KXRightAlign : ScreenEdgeWidget
{
    private int _width;

    private protected override void Follow(WKWidget widget, Vector3 edge)
    {
        int width = (int)Transform.InverseTransformPoint(edge).X;
        if (width == _width)
            return;
        widget.Width = _width = width;
        GetComponentInParent<WKProgressBar>()?.RefreshNow();
    }
}
