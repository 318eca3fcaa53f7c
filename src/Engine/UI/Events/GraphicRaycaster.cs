/*
 * Tests a pointer position against the drawn elements of each canvas this raycaster answers for
 * and appends a result per graphic hit. The public Raycast settles the camera and picks the
 * canvases; the private one walks a canvas's elements, running cheap rejections before the exact
 * tests. Without a camera, positions are compared directly with world coordinates and the distance
 * is 0. Results are only added, so the caller clears and sorts the list.
 */
using Engine.Rendering.Views;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Surfaces;

namespace Engine.UI.Events;

/// <summary>Finds the graphics of its canvas, and of canvases below it that have no raycaster of their own.</summary>
[ForScripts]
[Requires(typeof(Canvas))]
public class GraphicRaycaster : Raycaster
{
    public override Camera? EventCamera => Canvas.EventCamera;

    private Canvas Canvas => field ??= GetComponent<Canvas>()!;

    public override void Raycast(PointerEventData data, List<RaycastResult> results)
    {
        if (!Canvas.IsActiveAndEnabled)
            return;
        Camera? camera = EventCamera;
        // A world canvas without its own camera falls back to the main one; if that is missing
        // too, it is tested like an overlay.
        if (camera is null && Canvas.Root.Mode == CanvasMode.World)
            camera = Camera.Main;
        if (camera is not null && !camera.PixelRect.Contains(data.Position))
            return;
        foreach (Canvas canvas in World.Active<Canvas>())
        {
            // The nearest enabled raycaster at or above a canvas owns it, so no canvas is tested
            // by two.
            if (canvas.HasSurface && canvas.GameObject.FindEnabled<GraphicRaycaster>() == this)
                Raycast(canvas, data.Position, camera, results);
        }
    }

    private void Raycast(Canvas canvas, Vector2 position, Camera? camera, List<RaycastResult> results)
    {
        // Must precede reading the elements, since their index becomes the result's Depth.
        canvas.Surface.RefreshOrder();
        ReadOnlySpan<SurfaceElement> elements = canvas.Surface.Elements;
        for (int i = elements.Length - 1; i >= 0; i--)
        {
            Graphic graphic = (Graphic)elements[i].Owner;
            if (!graphic.RaycastTarget || elements[i].Role == StencilRole.EndOfMask || !graphic.IsActiveAndEnabled
                || (camera is null ? !MayShow(graphic.RectTransform, position) : (camera.CullingMask & 1 << graphic.GameObject.Layer) == 0)
                || !graphic.RectTransform.TryGetWorldPoint(position, camera, out Vector3 world))
                continue;
            Vector3 local = graphic.RectTransform.InverseTransformPoint(world);
            if (!graphic.RectTransform.Rect.Contains(new(local.X, local.Y))
                || IsReversed(graphic.Transform, camera)
                || !graphic.Raycast(position, camera))
                continue;
            results.Add(new()
            {
                GameObject = graphic.GameObject,
                Raycaster = this,
                Distance = camera is null ? 0f : Vector3.Distance(camera.Transform.Position, world),
                Depth = i,
                SortingOrder = canvas.SortingOrder,
            });
        }
    }

    /// <summary>Whether a rectangle on top of everything is anywhere near a point of the screen: with hundreds of them, this is far cheaper than a close look.</summary>
    private static bool MayShow(RectTransform rectangle, Vector2 point)
    {
        Matrix4x4 toWorld = rectangle.LocalToWorld;
        Rect rect = rectangle.Rect;
        Vector2 half = rect.Size / 2f, offset = Vector2.Transform(rect.Center, toWorld) - point;
        Vector2 right = new Vector2(toWorld.M11, toWorld.M12) * half.X, up = new Vector2(toWorld.M21, toWorld.M22) * half.Y;
        // A point inside is at most right plus up from the centre, and that squared never exceeds
        // twice the sum of their squares; the extra 0.01 absorbs rounding. Half sizes 50 and 10
        // give 2.01 * 2600 = 5226, about 72 pixels.
        return offset.LengthSquared() <= 2.01f * (right.LengthSquared() + up.LengthSquared());
    }

    /// <summary>Whether a graphic shows the pointer its back.</summary>
    private static bool IsReversed(Transform graphic, Camera? camera)
        => Vector3.Dot(graphic.Forward, camera?.Transform.Forward ?? Axis.Forward) <= 0f;
}
