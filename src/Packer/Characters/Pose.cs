using System.Numerics;
using Engine.Maths;

namespace Packer.Characters;

/// <summary>One moment of a movement: how far every bone is turned from rest, and where the hips are.</summary>
/// <remarks>
/// Angles are in degrees. About x: positive leans a torso forward, swings a limb back and bends a knee. About y: positive
/// turns to the right. About z: positive lifts the right arm to its side.
/// </remarks>
internal sealed class Pose
{
    private readonly Quaternion[] _turns = [.. Enumerable.Repeat(Quaternion.Identity, Skeleton.Count)];

    /// <summary>From where they are at rest.</summary>
    public Vector3 HipsOffset { get; set; }

    public Quaternion this[Bone bone]
    {
        get => _turns[(int)bone];
        set => _turns[(int)bone] = value;
    }

    public Pose Turn(Bone bone, float x, float y = 0f, float z = 0f)
    {
        this[bone] = Rotations.FromEuler(x, y, z);
        return this;
    }

    /// <summary>Turns the same bone on both sides, mirrored.</summary>
    public Pose TurnBoth(Bone left, Bone right, float x, float y = 0f, float z = 0f) => Turn(left, x, -y, -z).Turn(right, x, y, z);

    /// <summary>Bends a leg so that its ankle comes to a place.</summary>
    /// <param name="isRight">Which leg.</param>
    /// <param name="ankle">In the model.</param>
    /// <param name="pitch">How far the toes point down; 0 is level with the ground.</param>
    /// <param name="outward">How far the foot turns out.</param>
    public Pose PlaceFoot(bool isRight, Vector3 ankle, float pitch = 0f, float outward = 6f)
    {
        (Bone thigh, Bone calf, Bone foot) = isRight ? (Bone.ThighRight, Bone.CalfRight, Bone.FootRight) : (Bone.ThighLeft, Bone.CalfLeft, Bone.FootLeft);
        Quaternion hips = this[Bone.Hips];
        Vector3 hip = Skeleton.PositionOf(Bone.Hips) + HipsOffset + hips.Rotate(Skeleton.LocalPositionOf(thigh));
        Vector3 fromHip = ankle - hip;
        const float A = Skeleton.ThighLength, B = Skeleton.CalfLength;
        float length = Math.Clamp(fromHip.Length(), MathF.Abs(A - B) + 0.01f, A + B - 0.002f);
        float knee = MathF.PI - MathF.Acos((A * A + B * B - length * length) / (2f * A * B));
        float lift = MathF.Acos(Math.Clamp((A * A + length * length - B * B) / (2f * A * length), -1f, 1f));

        float side = isRight ? 1f : -1f;
        Quaternion leg = Rotations.FromTo(-Axis.Up, fromHip) * Rotations.FromEuler(0f, side * outward, 0f);
        Quaternion upper = leg * Rotations.FromEuler(-lift * Scalar.RadiansToDegrees, 0f, 0f);
        Quaternion lower = Rotations.FromEuler(knee * Scalar.RadiansToDegrees, 0f, 0f);
        this[thigh] = Quaternion.Inverse(hips) * upper;
        this[calf] = lower;
        this[foot] = Quaternion.Inverse(upper * lower) * Rotations.FromEuler(pitch, side * outward, 0f);
        return this;
    }

    /// <summary>Blends two poses.</summary>
    public static Pose Lerp(Pose from, Pose to, float fraction)
    {
        Pose blend = new() { HipsOffset = Vector3.Lerp(from.HipsOffset, to.HipsOffset, fraction) };
        for (int i = 0; i < Skeleton.Count; i++)
            blend._turns[i] = Quaternion.Slerp(from._turns[i], to._turns[i], fraction);
        return blend;
    }
}
