using Engine.WKit;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>The area that an object offers to those that keep to it: its widget, its panel, else all widgets below it.</summary>
/// <param name="Rect">The area.</param>
/// <param name="Space">Whose space it is given in.</param>
internal readonly record struct ContainerArea(Rect Rect, Transform Space)
{
    public static ContainerArea? Of(GameObject? container)
    {
        if (!container.Exists())
            return null;
        container.GetComponent<WKRect>()?.UpdateAnchors(); // it may have to follow the screen, too
        Transform transform = container.Transform, space = transform.Parent ?? transform;
        if (container.GetComponent<WKWidget>() is { } widget)
            return new(Flatten(widget.BoundsRelativeTo(space)), space);
        if (container.GetComponent<WKPanel>() is { } panel)
            return new(panel.LocalRect, transform);
        return new(Flatten(WKTools.RelativeBounds(space, transform)), space);
    }

    /// <summary>Takes a point of the area into the world.</summary>
    public Vector3 ToWorld(Vector2 point) => Space.TransformPoint(new(point, 0f));

    private static Rect Flatten(Bounds bounds) => new(bounds.Min.AsVector2(), bounds.Size.AsVector2());
}
