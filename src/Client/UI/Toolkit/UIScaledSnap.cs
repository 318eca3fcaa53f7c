using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Scales its object so that the widget on it covers an area, and puts it into the middle of that.</summary>
[ForScripts]
public sealed class UIScaledSnap : AreaSnap
{
    private protected override void Fit(WKWidget widget, ContainerArea area)
    {
        if (widget.Width == 0 || widget.Height == 0)
            return;
        Transform.LocalScale = new(area.Rect.Width / widget.Width, area.Rect.Height / widget.Height, 1f);
        Vector2 center = area.Rect.Center;
        Transform.Position = area.ToWorld(new(MathF.Round(center.X), MathF.Round(center.Y))) with { Z = Transform.Position.Z };
    }
}
