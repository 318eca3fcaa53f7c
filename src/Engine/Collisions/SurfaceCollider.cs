/*
 * Answers rays, sweeps, contacts and overlaps against a triangle surface that subclasses supply
 * through ReadSurface. UpdateShape caches that surface, both matrices and the world bounds, and
 * the queries work from this state, so a change shows only after it has run again. A query goes to
 * the surface in local space, as a ray or as a box through CollectNear, and the triangles found
 * come back to world space through WorldTriangle. Without a surface nothing is hit.
 */
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>A collider made of triangles. Only their fronts are hit, so a ray from below passes through the ground.</summary>
/// <remarks>As a trigger volume it counts as the box around it.</remarks>
public abstract class SurfaceCollider : Collider
{
    /// <summary>A long way is looked at in this many pieces, so that only triangles near it are tested.</summary>
    private const int MostPieces = 16;

    /// <summary>
    /// Filled by CollectNear and shared by all surface colliders: each call replaces the last
    /// result, so none may run while a loop still reads the list.
    /// </summary>
    private static readonly List<int> Near = []; // main thread only, reused

    private Matrix4x4 _toWorld, _toLocal;
    private bool _isMirrored;
    private Surface? _surface;

    /// <summary>
    /// The least thickness is applied in local space, before the matrix turns and scales the half
    /// axes, so that flat ground gets some height.
    /// </summary>
    internal override RoundedBox Hull
    {
        get
        {
            Bounds bounds = _surface?.Bounds ?? default;
            Vector3 extents = Vector3.Max(bounds.Extents, new(RoundedBox.ThinnestHalf));
            return new()
            {
                Center = Vector3.Transform(bounds.Center, _toWorld),
                HalfX = Vector3.TransformNormal(new(extents.X, 0f, 0f), _toWorld),
                HalfY = Vector3.TransformNormal(new(0f, extents.Y, 0f), _toWorld),
                HalfZ = Vector3.TransformNormal(new(0f, 0f, extents.Z), _toWorld),
            };
        }
    }

    /// <summary>The triangles as they are now; none when there is nothing to touch.</summary>
    private protected abstract Surface? ReadSurface();

    internal override void UpdateShape()
    {
        // Bounds that aren't finite count as no surface, and the world bounds then shrink to the
        // object's position.
        _surface = ReadSurface() is { Bounds.IsFinite: true } surface ? surface : null;
        _toWorld = Transform.LocalToWorld;
        _toLocal = Transform.WorldToLocal;
        _isMirrored = _toWorld.GetDeterminant() < 0f;
        WorldBounds = _surface?.Bounds.Transform(_toWorld) ?? new(Transform.Position, Vector3.Zero);
    }

    internal override bool CastRay(Vector3 origin, Vector3 direction, float length, ref RayHit hit)
    {
        if (_surface is not { } surface)
            return false;
        Vector3 start = Casting.Approach(WorldBounds, origin, direction, out float skipped);
        // What was skipped is taken off the length and added back to the hit: of 100 with 90
        // skipped, 10 are left, and a hit after 4 of them is at 94.
        float distance = length - skipped;
        // The direction isn't normalized after the transform, so distances stay those of the
        // world: at scale 2 the local direction and the local way are both half as long.
        if (!surface.Cast(Vector3.Transform(start, _toLocal), Vector3.TransformNormal(direction, _toLocal),
            ref distance, out int triangle, out Vector2 weights))
            return false;
        hit = new()
        {
            Point = start + direction * distance,
            Normal = WorldTriangle(surface, triangle).Normal,
            Distance = skipped + distance,
            Collider = this,
            TextureCoordinate = surface.TextureCoordinateAt(triangle, weights),
        };
        return true;
    }

    internal override bool CastShape(in RoundedBox shape, Vector3 direction, float length, ref RayHit hit)
    {
        if (_surface is not { } surface)
            return false;
        Vector3 extents = shape.Extents;
        Vector3 inverse = RayMath.Inverse(direction);
        Bounds bounds = WorldBounds;
        // Bounds grown by the extents let the shape's center count as a point: a center moving
        // from 0 along an axis enters bounds of 10 to 12, grown by 1, at 9 and leaves them at 13.
        Vector3 first = (bounds.Min - extents - shape.Center) * inverse, second = (bounds.Max + extents - shape.Center) * inverse;
        Vector3 far = Vector3.Max(first, second), near = Vector3.Min(first, second);
        float start = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0f));
        float end = MathF.Min(length, MathF.Min(far.X, MathF.Min(far.Y, far.Z)));
        if (end < start)
            return false;

        // With extents of length 0.5, a way of 10 makes 5 pieces of 2, and a way of 100 makes 16
        // of 6.25.
        int pieces = Math.Clamp((int)((end - start) / (4f * extents.Length())), 1, MostPieces);
        float piece = (end - start) / pieces;
        float nearest = length;
        bool found = false;
        // A sweep may hit a triangle beyond the current piece while a later piece holds a nearer
        // one, so the loop ends only when the nearest hit lies no farther than the start of the
        // next piece.
        for (int i = 0; i < pieces && (!found || nearest > start + piece * i); i++)
        {
            Vector3 from = shape.Center + direction * (start + piece * i), to = from + direction * piece;
            CollectNear(surface, Vector3.Min(from, to) - extents, Vector3.Max(from, to) + extents);
            foreach (int index in Near)
            {
                Triangle triangle = WorldTriangle(surface, index).From(shape.Center);
                if (Vector3.Dot(triangle.Normal, direction) < 0f && Casting.Sweep(triangle, shape, direction, nearest, this, ref hit))
                {
                    nearest = hit.Distance;
                    found = true;
                }
            }
        }
        return found;
    }

    internal override void FindContacts(in RoundedBox shape, List<Contact> contacts)
    {
        if (_surface is not { } surface)
            return;
        Vector3 extents = shape.Extents;
        CollectNear(surface, shape.Center - extents, shape.Center + extents);
        foreach (int index in Near)
        {
            Triangle triangle = WorldTriangle(surface, index).From(shape.Center);
            Vector3 front = triangle.Normal;
            // How far the shape's center lies above the triangle's plane, since corner A is
            // relative to that center.
            float height = Vector3.Dot(front, -triangle.A);
            if (height < 0f || height > shape.ReachAlong(front) || !Casting.Touch(triangle, shape, out Contact contact))
                continue; // from behind, or not at all

            // An edge within the surface is no obstacle: what lies on the triangle is pushed straight off it.
            if (Vector3.Dot(contact.Normal, front) > 0.3f)
                contact = contact with { Normal = front };
            contacts.Add(contact);
        }
    }

    internal override bool Overlaps(in RoundedBox shape)
    {
        if (_surface is not { } surface)
            return false;
        RoundedBox visitor = shape.At(Vector3.Zero);
        if (IsTrigger)
            return NarrowPhase.Overlap(Hull.From(shape.Center), visitor, JQuaternion.Identity, JVector.Zero);
        Vector3 extents = shape.Extents;
        CollectNear(surface, shape.Center - extents, shape.Center + extents);
        foreach (int index in Near)
        {
            if (NarrowPhase.Overlap(WorldTriangle(surface, index).From(shape.Center), visitor, JQuaternion.Identity, JVector.Zero))
                return true;
        }
        return false;
    }

    private void CollectNear(Surface surface, Vector3 min, Vector3 max)
    {
        Near.Clear();
        Bounds local = Bounds.FromMinMax(min, max).Transform(_toLocal);
        surface.Collect(local.Min, local.Max, Near);
    }

    private Triangle WorldTriangle(Surface surface, int index)
    {
        Triangle triangle = surface.TriangleAt(index).Transform(_toWorld);
        // Swapping B and C turns the normal round. Texture weights aren't affected, as they go
        // with the surface's own order of corners.
        return _isMirrored ? new(triangle.A, triangle.C, triangle.B) : triangle; // a mirrored object isn't turned inside out
    }
}
