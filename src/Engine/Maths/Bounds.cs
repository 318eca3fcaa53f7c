/*
 * Stores a box as centre and half size, and derives size and corners from them on each read.
 * Growing goes through the corners: both Encapsulate overloads build a new box with FromMinMax and
 * assign it to this one. The tests compare corners too, and touching counts.
 */
namespace Engine.Maths;

/// <summary>An axis-aligned bounding box (AABB): its centre and its half size.</summary>
[ForScripts]
public record struct Bounds
{
    public Bounds(Vector3 center, Vector3 size)
    {
        Center = center;
        Extents = size / 2f;
    }

    public Vector3 Center { get; set; }

    /// <summary>Half of the size.</summary>
    public Vector3 Extents { get; set; }

    public Vector3 Size
    {
        readonly get => Extents * 2f;
        set => Extents = value / 2f;
    }

    internal readonly bool IsFinite => Center.IsFinite() && Extents.IsFinite();

    public readonly Vector3 Min => Center - Extents;

    public readonly Vector3 Max => Center + Extents;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) / 2f, max - min);

    /// <summary>
    /// A default box is a point at the origin, not an empty box, so growing it keeps the origin
    /// inside.
    /// </summary>
    public void Encapsulate(Vector3 point) => this = FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public void Encapsulate(Bounds other) => this = FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Contains(Vector3 point)
        => point.X >= Min.X && point.Y >= Min.Y && point.Z >= Min.Z
            && point.X <= Max.X && point.Y <= Max.Y && point.Z <= Max.Z;

    public readonly bool Intersects(Bounds other)
        => Min.X <= other.Max.X && Max.X >= other.Min.X
            && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
            && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    public readonly Vector3 ClosestPoint(Vector3 point) => Vector3.Clamp(point, Min, Max);

    /// <summary>The AABB of this box after a transformation.</summary>
    public readonly Bounds Transform(in Matrix4x4 matrix)
    {
        // Each matrix row is where one box axis goes; absolute values add up the reach. A unit
        // cube turned 45 degrees about y gets x extents of 2 * 0.5 * 0.707 = 0.707.
        Vector3 extents = Vector3.Abs(matrix.X.AsVector3()) * Extents.X
            + Vector3.Abs(matrix.Y.AsVector3()) * Extents.Y
            + Vector3.Abs(matrix.Z.AsVector3()) * Extents.Z;
        // Set through the properties, as the constructor would halve the extents.
        return new() { Center = Vector3.Transform(Center, matrix), Extents = extents };
    }
}
