/*
 * Holds a camera's place, rotation and lens as one value, which CameraBrain compares and blends.
 * Of reads it from a camera and Show writes it back, both with the lens as field of view, near and
 * far plane. From and Add are opposites: a.Add(b.From(a)) gives b, up to rounding.
 */
using Engine.Rendering.Views;

namespace Engine.Rigs;

/// <summary>Where a camera stands, where it looks and what its lens is.</summary>
internal readonly record struct CameraView(Vector3 Position, Quaternion Rotation, Vector3 Lens)
{
    public static CameraView Of(Camera camera)
        => new(camera.Transform.Position, camera.Transform.Rotation, new(camera.FieldOfView, camera.NearPlane, camera.FarPlane));

    /// <summary>What lies between another view and this one.</summary>
    public ViewOffset From(in CameraView other)
    {
        Quaternion turn = Rotation * Quaternion.Inverse(other.Rotation);
        Vector3 axis = new(turn.X, turn.Y, turn.Z);
        // The length is never negative, so the angle runs from 0 to 360; above 180 the shorter way
        // round is taken, 270 becoming -90.
        float angle = 2f * MathF.Atan2(axis.Length(), turn.W) * Scalar.RadiansToDegrees;
        return new(Position - other.Position, axis.Normalized() * (angle > 180f ? angle - 360f : angle), Lens - other.Lens);
    }

    public CameraView Add(in ViewOffset offset)
        => new(Position + offset.Displacement, Quaternion.Normalize(Rotations.AngleAxis(offset.Turn.Length(), offset.Turn) * Rotation), Lens + offset.Lens);

    public void Show(Camera camera)
    {
        (camera.Transform.Position, camera.Transform.Rotation) = (Position, Rotation);
        (camera.FieldOfView, camera.NearPlane, camera.FarPlane) = (Lens.X, Lens.Y, Lens.Z);
    }
}
