using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Gives the widget on its object the place and the size of an area.</summary>
[ForScripts]
public sealed class UIResizedSnap : AreaSnap
{
    private protected override void Fit(WKWidget widget, ContainerArea area)
    {
        Vector3 min = ToParent(area.ToWorld(area.Rect.Min)), max = ToParent(area.ToWorld(area.Rect.Max));
        widget.SetRect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    private Vector3 ToParent(Vector3 point) => Transform.Parent?.InverseTransformPoint(point) ?? point;
}
