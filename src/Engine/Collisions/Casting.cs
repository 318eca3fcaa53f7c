using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>Tests of travelling and resting shapes, worked out near the shapes so that far-away places lose no precision.</summary>
internal static class Casting
{
    /// <summary>Beyond this distance the start of a ray is moved closer to its target before the exact test.</summary>
    private const float LongDistance = 100f;

    /// <summary>Moves the start of a long ray to just before a box.</summary>
    /// <returns>The new start; the old one when it is near.</returns>
    public static Vector3 Approach(in Bounds bounds, Vector3 origin, Vector3 direction, out float skipped)
    {
        Vector3 toCenter = bounds.Center - origin;
        skipped = Vector3.Dot(toCenter, direction) - bounds.Extents.Length() - 1f;
        if (skipped < LongDistance)
        {
            skipped = 0f;
            return origin;
        }
        return new(
            (float)(origin.X + (double)direction.X * skipped),
            (float)(origin.Y + (double)direction.Y * skipped),
            (float)(origin.Z + (double)direction.Z * skipped));
    }

    /// <summary>Shape cast: moves a shape along a direction until it meets a resting one.</summary>
    /// <param name="target">The resting shape, as seen from the centre of the travelling one.</param>
    /// <param name="shape">The travelling shape, in the world.</param>
    /// <param name="direction">Its direction, with length 1.</param>
    /// <param name="collider">Whose shape the target is.</param>
    /// <param name="hit">Written when they meet.</param>
    public static bool Sweep<T>(in T target, in RoundedBox shape, Vector3 direction, float length, Collider collider, ref RayHit hit)
        where T : ISupportMappable
    {
        RoundedBox traveller = shape.At(Vector3.Zero);
        if (!NarrowPhase.Sweep(target, traveller, JQuaternion.Identity, JVector.Zero, direction.ToJitter(),
            out JVector point, out _, out JVector normal, out float distance))
            return false;
        if (distance <= 0f || distance > length)
            return false;
        hit = new()
        {
            Point = shape.Center + point.ToVector3(),
            Normal = normal.ToVector3(),
            Distance = distance,
            Collider = collider,
        };
        return true;
    }

    /// <summary>Finds how deep a shape lies in a resting one, and the way out.</summary>
    public static bool Touch<T>(in T target, in RoundedBox shape, out Contact contact) where T : ISupportMappable
    {
        RoundedBox visitor = shape.At(Vector3.Zero);
        bool touches = NarrowPhase.MprEpa(target, visitor, JQuaternion.Identity, JVector.Zero,
            out JVector point, out _, out JVector normal, out float depth);
        contact = touches ? new(shape.Center + point.ToVector3(), normal.ToVector3(), depth) : default;
        return touches;
    }
}
