/*
 * Builds a world-space capsule from the object's scale and rotation; the arithmetic is static so
 * that CharacterMover can use it with its own values.
 */
using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>A cylinder with round ends.</summary>
[ForScripts]
public sealed class CapsuleCollider : ConvexCollider
{
    [Saved]
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    /// <summary>From end to end, the round parts included.</summary>
    [Saved]
    public float Height { get; set => Set(ref field, value); } = 2f;

    /// <summary>The object's axis that the capsule lies along: 0 x, 1 y, 2 z.</summary>
    [Saved]
    public int Direction { get; set => Set(ref field, Math.Clamp(value, 0, 2)); } = 1;

    private protected override RoundedBox ReadShape() => Shape(Transform, Center, Radius, Height, Direction);

    internal static RoundedBox Shape(Transform transform, Vector3 center, float radius, float height, int direction)
    {
        Vector3 scale = Vector3.Abs(transform.LossyScale);
        (float along, float across) = direction switch
        {
            0 => (scale.X, MathF.Max(scale.Y, scale.Z)),
            1 => (scale.Y, MathF.Max(scale.X, scale.Z)),
            _ => (scale.Z, MathF.Max(scale.X, scale.Y)),
        };
        // The larger cross scale wins, which keeps the capsule round: radius 0.5 along y at scale
        // (1, 1, 3) becomes 1.5.
        float worldRadius = MathF.Max(MathF.Abs(radius) * across, RoundedBox.ThinnestHalf);
        // Half the straight part between the round ends: height 2 and radius 0.5 leave 0.5.
        // Heights up to twice the radius give 0, a sphere.
        float half = MathF.Max(MathF.Abs(height) * along / 2f - worldRadius, 0f);
        Vector3 axis = direction == 0 ? Axis.Right : direction == 1 ? Axis.Up : Axis.Forward;
        return RoundedBox.Capsule(transform.TransformPoint(center), transform.TransformDirection(axis) * half, worldRadius);
    }
}
