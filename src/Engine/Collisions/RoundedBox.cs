using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>A box, a capsule or a sphere in the world: a core with up to three half axes, and a radius around it.</summary>
internal struct RoundedBox : ISupportMappable
{
    /// <summary>Flat colliders count as twice this thick.</summary>
    public const float ThinnestHalf = 0.0005f;

    public Vector3 Center;
    public Vector3 HalfX, HalfY, HalfZ;
    public float Radius;

    public static RoundedBox Sphere(Vector3 center, float radius) => new() { Center = center, Radius = radius };

    public static RoundedBox Capsule(Vector3 center, Vector3 half, float radius) => new() { Center = center, HalfY = half, Radius = radius };

    /// <summary>Half the size of the shape's AABB.</summary>
    public readonly Vector3 Extents => Vector3.Abs(HalfX) + Vector3.Abs(HalfY) + Vector3.Abs(HalfZ) + new Vector3(Radius);

    /// <summary>Half the thickness at the thinnest place.</summary>
    public readonly float SmallestExtent
        => IsBox ? MathF.Min(HalfX.Length(), MathF.Min(HalfY.Length(), HalfZ.Length())) : Radius;

    public readonly Bounds Bounds => new(Center, Extents * 2f);

    /// <summary>Support function: how far the shape reaches from its centre along a direction of length 1.</summary>
    public readonly float ReachAlong(Vector3 direction)
        => MathF.Abs(Vector3.Dot(HalfX, direction)) + MathF.Abs(Vector3.Dot(HalfY, direction)) + MathF.Abs(Vector3.Dot(HalfZ, direction)) + Radius;

    private readonly bool IsBox => Radius == 0f;

    public readonly RoundedBox At(Vector3 center) => this with { Center = center };

    /// <summary>The shape as seen from another origin.</summary>
    public readonly RoundedBox From(Vector3 origin) => this with { Center = Center - origin };

    /// <summary>The shape after a turn about the origin.</summary>
    public readonly RoundedBox Turned(Quaternion turn) => new()
    {
        Center = turn.Rotate(Center),
        HalfX = turn.Rotate(HalfX),
        HalfY = turn.Rotate(HalfY),
        HalfZ = turn.Rotate(HalfZ),
        Radius = Radius,
    };

    public readonly bool HitBy(Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        Vector3 local = origin - Center;
        if (!IsBox)
        {
            if (HalfY.LengthSquared() > 1e-12f)
                return RayMath.HitsCapsule(local, direction, HalfY, Radius, out distance, out normal);
            bool hits = RayMath.HitsSphere(local, direction, Radius, out distance);
            normal = (local + direction * distance) / Radius;
            return hits;
        }
        Vector3 extents = new(HalfX.Length(), HalfY.Length(), HalfZ.Length());
        Vector3 x = HalfX / MathF.Max(extents.X, 1e-12f), y = HalfY / MathF.Max(extents.Y, 1e-12f), z = HalfZ / MathF.Max(extents.Z, 1e-12f);
        bool hitsBox = RayMath.HitsBox(
            new(Vector3.Dot(local, x), Vector3.Dot(local, y), Vector3.Dot(local, z)),
            new(Vector3.Dot(direction, x), Vector3.Dot(direction, y), Vector3.Dot(direction, z)),
            extents, out distance, out Vector3 side);
        normal = x * side.X + y * side.Y + z * side.Z;
        return hitsBox;
    }

    public readonly void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 axis = direction.ToVector3();
        Vector3 point = Center + Towards(HalfX, axis) + Towards(HalfY, axis) + Towards(HalfZ, axis);
        if (Radius > 0f)
            point += axis * (Radius / MathF.Max(axis.Length(), 1e-20f));
        result = point.ToJitter();
    }

    public readonly void GetCenter(out JVector point) => point = Center.ToJitter();

    private static Vector3 Towards(Vector3 half, Vector3 direction) => Vector3.Dot(half, direction) >= 0f ? half : -half;
}
