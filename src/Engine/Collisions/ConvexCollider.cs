/*
 * Keeps one RoundedBox in world space and answers ray, sweep, contact and overlap tests from it. A
 * subclass supplies the box through ReadShape, and UpdateShape stores it together with its bounds.
 * The tests read only what is stored, so UpdateShape has to run again after a move before their
 * answers are current.
 */
using Engine.Scene.Saving;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>A collider of one simple, solid shape.</summary>
public abstract class ConvexCollider : Collider
{
    private RoundedBox _shape;

    /// <summary>The middle, in the object's own space.</summary>
    [Saved]
    public Vector3 Center { get; set => Set(ref field, value); }

    internal override RoundedBox Hull => _shape;

    internal sealed override void UpdateShape()
    {
        _shape = ReadShape();
        if (!_shape.Bounds.IsFinite) // a script has divided by zero: the tree of all colliders would be lost with it
            _shape = RoundedBox.Sphere(Transform.Position, RoundedBox.ThinnestHalf);
        WorldBounds = _shape.Bounds;
    }

    internal sealed override bool CastRay(Vector3 origin, Vector3 direction, float length, ref RayHit hit)
    {
        // The test starts near the bounds, and the skipped stretch is added back: with 90 skipped
        // and 5 measured, a length of 94 is a miss.
        Vector3 start = Casting.Approach(WorldBounds, origin, direction, out float skipped);
        if (!_shape.HitBy(start, direction, out float distance, out Vector3 normal) || skipped + distance > length)
            return false;
        hit = new()
        {
            Point = start + direction * distance,
            Normal = normal,
            Distance = skipped + distance,
            Collider = this,
        };
        return true;
    }

    internal sealed override bool CastShape(in RoundedBox shape, Vector3 direction, float length, ref RayHit hit)
        => Casting.Sweep(_shape.From(shape.Center), shape, direction, length, this, ref hit);

    internal sealed override void FindContacts(in RoundedBox shape, List<Contact> contacts)
    {
        if (Casting.Touch(_shape.From(shape.Center), shape, out Contact contact))
            contacts.Add(contact);
    }

    internal sealed override bool Overlaps(in RoundedBox shape)
    {
        // Both shapes are taken relative to the given shape's centre, which puts that one at zero,
        // so no further turn or offset is passed on.
        RoundedBox near = _shape.From(shape.Center), other = shape.At(Vector3.Zero);
        return NarrowPhase.Overlap(near, other, JQuaternion.Identity, JVector.Zero);
    }

    private protected abstract RoundedBox ReadShape();
}
