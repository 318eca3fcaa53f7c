/*
 * Presents a collider's rounded box to the physics engine: support points and centre are passed on
 * from the shape, while the bounding box and mass are worked out here from its extents, half axes
 * and radius.
 */
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>A collider as a part of a simulated body, in the body's own space.</summary>
internal sealed class BodyShape(Collider owner, RoundedBox shape) : RigidBodyShape
{
    public Collider Owner => owner;

    public RoundedBox Shape => shape;

    public override void SupportMap(in JVector direction, out JVector result) => shape.SupportMap(direction, out result);

    public override void GetCenter(out JVector point) => shape.GetCenter(out point);

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        // The shape is in body space, so it is turned first and then shifted by the body's
        // position.
        RoundedBox turned = shape.Turned(orientation.ToQuaternion());
        Vector3 center = turned.Center + position.ToVector3(), extents = turned.Extents;
        box = new((center - extents).ToJitter(), (center + extents).ToJitter());
    }

    /// <remarks>Counts as the box around it; nobody sees the difference.</remarks>
    public override void CalculateMassInertia(out JSymmetricMatrix inertia, out JVector com, out float mass)
    {
        Vector3 size = 2f * (new Vector3(shape.HalfX.Length(), shape.HalfY.Length(), shape.HalfZ.Length()) + new Vector3(shape.Radius));
        // Keeps the mass, which is the volume at density 1, above zero even for a flat shape.
        size = Vector3.Max(size, new(0.01f));
        mass = size.X * size.Y * size.Z;
        Vector3 squares = size * size, center = shape.Center, far = center * center;
        // Box inertia about its own centre, moved to the body's origin by the parallel axis
        // theorem: a unit cube centred at y = 2 gets 1/6 + 4 about x.
        inertia = new(
            mass * ((squares.Y + squares.Z) / 12f + far.Y + far.Z), -mass * center.X * center.Y, -mass * center.X * center.Z,
            mass * ((squares.X + squares.Z) / 12f + far.X + far.Z), -mass * center.Y * center.Z,
            mass * ((squares.X + squares.Y) / 12f + far.X + far.Y));
        com = center.ToJitter();
    }
}
