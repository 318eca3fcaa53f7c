/*
 * Narrows the catching area to the outline found at creation: a screen point counts only if it can
 * be projected to a world point whose x and y the outline contains.
 */
using Engine.Collisions;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>Catches pointers over the flat area of its object.</summary>
[Unread("polygon")]
public sealed class EmptyPloygon4Raycast : Empty4Raycast, IRaycastFilter
{
    public PolygonOutline? polygon { get; private set; }

    public override void OnCreate()
    {
        base.OnCreate();
        polygon = GetComponent<PolygonOutline>();
    }

    public bool IsRaycastValid(Vector2 screenPoint, Camera? camera)
        => polygon.Exists() && RectTransform.TryGetWorldPoint(screenPoint, camera, out Vector3 point) && polygon.Contains(point.AsVector2());
}
