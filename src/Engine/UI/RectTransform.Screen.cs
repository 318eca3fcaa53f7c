using Engine.Rendering.Views;

namespace Engine.UI;

public sealed partial class RectTransform
{
    /// <summary>Finds the point of this rectangle's plane that a point of the screen shows.</summary>
    /// <param name="screenPoint">In pixels from the lower left corner.</param>
    /// <param name="camera">The camera that shows it; none for a canvas on top of everything.</param>
    /// <returns>False when the plane is seen from its edge or lies behind the camera.</returns>
    public bool TryGetWorldPoint(Vector2 screenPoint, Camera? camera, out Vector3 world)
        => TryGetWorldPoint(this, screenPoint, camera, out world);

    /// <summary>The same for the plane of any object.</summary>
    internal static bool TryGetWorldPoint(Transform plane, Vector2 screenPoint, Camera? camera, out Vector3 world)
    {
        Ray ray = camera.Exists() ? camera.ScreenPointToRay(new(screenPoint, 0f)) : new(new(screenPoint, -1000f), Axis.Forward);
        Vector3 normal = plane.Rotation.Rotate(Axis.Forward);
        float slope = Vector3.Dot(ray.Direction, normal);
        float distance = Vector3.Dot(plane.Position - ray.Origin, normal) / slope;
        world = default;
        if (MathF.Abs(slope) < 1e-6f || !(distance >= 0f))
            return false;
        world = ray.PointAt(distance);
        return true;
    }

    /// <summary>The same as <see cref="TryGetWorldPoint"/>, in this rectangle's own space.</summary>
    public bool TryGetLocalPoint(Vector2 screenPoint, Camera? camera, out Vector2 local)
    {
        bool found = TryGetWorldPoint(screenPoint, camera, out Vector3 world);
        Vector3 point = found ? InverseTransformPoint(world) : default;
        local = new(point.X, point.Y);
        return found;
    }

    public bool ContainsScreenPoint(Vector2 screenPoint, Camera? camera)
        => TryGetLocalPoint(screenPoint, camera, out Vector2 local) && _rect.Contains(local);

    /// <summary>Where the screen shows a point of the world, in pixels.</summary>
    public static Vector2 WorldToScreenPoint(Vector3 world, Camera? camera)
    {
        Vector3 point = camera.Exists() ? camera.WorldToScreenPoint(world) : world;
        return new(point.X, point.Y);
    }
}
