/*
 * Turns a size and centre in the object's space into a world-space box whose half axes follow the
 * object's rotation.
 */
using Engine.Scene.Saving;

namespace Engine.Collisions;

[ForScripts]
public sealed class BoxCollider : ConvexCollider
{
    [Saved]
    public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    private protected override RoundedBox ReadShape()
    {
        // Negative sizes and mirrored scales count by their absolute value; a zero side still gets
        // ThinnestHalf.
        Vector3 half = Vector3.Max(Vector3.Abs(Size * Transform.LossyScale) / 2f, new(RoundedBox.ThinnestHalf));
        Quaternion rotation = Transform.Rotation;
        return new()
        {
            Center = Transform.TransformPoint(Center),
            HalfX = rotation.Rotate(new(half.X, 0f, 0f)),
            HalfY = rotation.Rotate(new(0f, half.Y, 0f)),
            HalfZ = rotation.Rotate(new(0f, 0f, half.Z)),
        };
    }
}
