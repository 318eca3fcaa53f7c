/*
 * Gives the physics a ball as a rounded box: the center goes through the object's whole transform,
 * the radius only through its scale.
 */
using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>A ball. Under an uneven scale it takes the greatest one.</summary>
[ForScripts]
public sealed class SphereCollider : ConvexCollider
{
    [Saved]
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override RoundedBox ReadShape()
    {
        Vector3 scale = Vector3.Abs(Transform.LossyScale);
        // A radius of 0.5 under a scale of (1, -3, 2) gives 1.5.
        float radius = MathF.Abs(Radius) * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        return RoundedBox.Sphere(Transform.TransformPoint(Center), MathF.Max(radius, RoundedBox.ThinnestHalf));
    }
}
