using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine.Collisions;

/// <summary>A ray that is tested against many AABBs (slab method).</summary>
/// <remarks>Kept in whole registers: vectors of three parts would be taken apart and put together again at each box.</remarks>
internal readonly struct BoxTest
{
    private const float Slack = 1e-4f; // a ray along a side of the box counts as in it

    private readonly Vector128<float> _origin, _inverse, _margin;

    /// <param name="inverse">See <see cref="RayMath.Inverse(Vector3)"/>.</param>
    /// <param name="margin">Half the size of what travels along the ray.</param>
    public BoxTest(Vector3 origin, Vector3 inverse, Vector3 margin = default)
    {
        bool isRay = origin.IsFinite() && inverse.IsFinite(); // the processor's own minimum loses what is no number
        _origin = isRay ? origin.AsVector128() : Vector128.Create(float.MaxValue);
        _inverse = isRay ? inverse.AsVector128() : Vector128<float>.One;
        _margin = (margin + new Vector3(Slack)).AsVector128();
    }

    /// <summary>Whether the ray passes through a box, and where it enters it (0 when it starts inside).</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Meets(in Vector3 min, in Vector3 max, float length, out float entry)
    {
        Vector128<float> first = (min.AsVector128() - _origin - _margin) * _inverse, second = (max.AsVector128() - _origin + _margin) * _inverse;
        Vector128<float> near = Vector128.MinNative(first, second).WithElement(3, 0f), far = Vector128.MaxNative(first, second).WithElement(3, length);
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(2, 3, 0, 1)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(2, 3, 0, 1)));
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(1, 0, 3, 2)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(1, 0, 3, 2)));
        entry = near.ToScalar();
        return entry <= far.ToScalar();
    }
}
