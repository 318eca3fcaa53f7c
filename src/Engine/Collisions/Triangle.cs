using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>Three corners, clockwise as seen from the front.</summary>
internal readonly struct Triangle(Vector3 a, Vector3 b, Vector3 c) : ISupportMappable
{
    public readonly Vector3 A = a, B = b, C = c;

    /// <summary>Points to the front; length 1, or zero for a triangle without area.</summary>
    public Vector3 Normal
    {
        get
        {
            Vector3 normal = Vector3.Cross(B - A, C - A);
            float length = normal.Length();
            return length > 0f ? normal / length : Vector3.Zero;
        }
    }

    public Triangle Transform(in Matrix4x4 matrix)
        => new(Vector3.Transform(A, matrix), Vector3.Transform(B, matrix), Vector3.Transform(C, matrix));

    /// <summary>The triangle as seen from another origin.</summary>
    public Triangle From(Vector3 origin) => new(A - origin, B - origin, C - origin);

    public void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 axis = direction.ToVector3();
        float a = Vector3.Dot(axis, A), b = Vector3.Dot(axis, B), c = Vector3.Dot(axis, C);
        result = (a >= b ? a >= c ? A : C : b >= c ? B : C).ToJitter();
    }

    public void GetCenter(out JVector point) => point = ((A + B + C) / 3f).ToJitter();
}
