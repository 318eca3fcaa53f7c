using System.Runtime.CompilerServices;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>Our vectors and those of the simulation have the same memory layout.</summary>
internal static class JitterVectors
{
    public static JVector ToJitter(this Vector3 value) => Unsafe.BitCast<Vector3, JVector>(value);

    public static Vector3 ToVector3(this JVector value) => Unsafe.BitCast<JVector, Vector3>(value);

    public static JQuaternion ToJitter(this Quaternion value) => Unsafe.BitCast<Quaternion, JQuaternion>(value);

    public static Quaternion ToQuaternion(this JQuaternion value) => Unsafe.BitCast<JQuaternion, Quaternion>(value);
}
