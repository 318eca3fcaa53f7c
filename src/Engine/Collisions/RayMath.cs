using System.Runtime.CompilerServices;

namespace Engine.Collisions;

/// <summary>Ray tests against primitive shapes. Only the outside of a body can be hit: a ray that starts in it goes on.</summary>
internal static class RayMath
{
    /// <summary>One divided by each component; a component of 0 counts as tiny, so that no 0 · ∞ comes up.</summary>
    public static Vector3 Inverse(Vector3 direction) => new(Inverse(direction.X), Inverse(direction.Y), Inverse(direction.Z));

    /// <summary>Whether two boxes touch.</summary>
    public static bool BoxesTouch(Vector3 min, Vector3 max, Vector3 otherMin, Vector3 otherMax)
        => min.X <= otherMax.X && max.X >= otherMin.X
            && min.Y <= otherMax.Y && max.Y >= otherMin.Y
            && min.Z <= otherMax.Z && max.Z >= otherMin.Z;

    public static bool HitsSphere(Vector3 origin, Vector3 direction, float radius, out float distance)
    {
        // The point nearest to the centre first: exact also for small spheres far away.
        float along = -Vector3.Dot(origin, direction);
        float missSquared = (origin + direction * along).LengthSquared();
        distance = along - MathF.Sqrt(MathF.Max(radius * radius - missSquared, 0f));
        return missSquared <= radius * radius && distance >= 0f;
    }

    /// <summary>Against a capsule whose axis runs from -half to +half.</summary>
    public static bool HitsCapsule(Vector3 origin, Vector3 direction, Vector3 half, float radius, out float distance, out Vector3 normal)
    {
        float halfLength = half.Length();
        Vector3 axis = half / halfLength;
        distance = 0f;
        normal = default;
        float originAlong = Vector3.Dot(origin, axis);
        if (Vector3.DistanceSquared(origin, axis * Math.Clamp(originAlong, -halfLength, halfLength)) < radius * radius)
            return false;

        float directionAlong = Vector3.Dot(direction, axis);
        Vector3 flatOrigin = origin - axis * originAlong, flatDirection = direction - axis * directionAlong;
        float a = flatDirection.LengthSquared();
        float cap = originAlong < 0f ? -halfLength : halfLength;
        if (a > 1e-8f)
        {
            float nearest = -Vector3.Dot(flatOrigin, flatDirection) / a;
            float missSquared = (flatOrigin + flatDirection * nearest).LengthSquared();
            if (missSquared > radius * radius)
                return false;
            float t = nearest - MathF.Sqrt((radius * radius - missSquared) / a);
            float along = originAlong + directionAlong * t;
            if (MathF.Abs(along) <= halfLength)
            {
                distance = t;
                normal = (flatOrigin + flatDirection * t) / radius;
                return t >= 0f;
            }
            cap = along < 0f ? -halfLength : halfLength;
        }
        Vector3 center = axis * cap;
        if (!HitsSphere(origin - center, direction, radius, out distance))
            return false;
        normal = (origin + direction * distance - center) / radius;
        return true;
    }

    /// <summary>Against an axis-aligned box around the origin.</summary>
    public static bool HitsBox(Vector3 origin, Vector3 direction, Vector3 extents, out float distance, out Vector3 normal)
    {
        Vector3 inverse = Inverse(direction);
        Vector3 first = (-extents - origin) * inverse, second = (extents - origin) * inverse;
        Vector3 near = Vector3.Min(first, second), far = Vector3.Max(first, second);
        distance = MathF.Max(MathF.Max(near.X, near.Y), near.Z);
        normal = distance == near.X ? new(-MathF.Sign(direction.X), 0f, 0f)
            : distance == near.Y ? new(0f, -MathF.Sign(direction.Y), 0f)
            : new(0f, 0f, -MathF.Sign(direction.Z));
        return distance >= 0f && distance <= MathF.Min(MathF.Min(far.X, far.Y), far.Z);
    }

    /// <summary>Against the front of a triangle, the side from which its corners run clockwise.</summary>
    /// <param name="weights">The barycentric coordinates of the hit for the second and the third corner.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool HitsTriangle(Vector3 origin, Vector3 direction, in Triangle triangle, out float distance, out Vector2 weights)
    {
        Vector3 edge1 = triangle.B - triangle.A, edge2 = triangle.C - triangle.A;
        Vector3 across = Vector3.Cross(direction, edge2);
        float determinant = Vector3.Dot(edge1, across);
        distance = 0f;
        weights = default;
        if (determinant <= 0f)
            return false;
        float slack = determinant * 1e-5f; // no ray slips through between two triangles
        Vector3 offset = origin - triangle.A;
        float u = Vector3.Dot(offset, across);
        if (u < -slack || u > determinant + slack)
            return false;
        Vector3 turned = Vector3.Cross(offset, edge1);
        float v = Vector3.Dot(direction, turned);
        if (v < -slack || u + v > determinant + slack)
            return false;
        distance = Vector3.Dot(edge2, turned) / determinant;
        weights = new Vector2(u, v) / determinant;
        return distance >= 0f;
    }

    private static float Inverse(float value) => 1f / (MathF.Abs(value) < 1e-18f ? MathF.CopySign(1e-18f, value) : value);
}
