using System.Runtime.InteropServices;

namespace Engine.Rendering.Drawing;

/// <summary>An affine matrix without its constant column, the way shaders read it.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly struct BoneData(in Matrix4x4 matrix)
{
    public readonly Vector4 X = new(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
    public readonly Vector4 Y = new(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
    public readonly Vector4 Z = new(matrix.M13, matrix.M23, matrix.M33, matrix.M43);

    /// <summary>Whether a negative scale has reversed the winding of the triangles.</summary>
    internal bool IsMirrored => Volume < 0f;

    /// <summary>Whether lengths change more in some directions than in others. An even scale makes most volume of the same lengths.</summary>
    internal bool IsUneven
    {
        get
        {
            float square = (X.AsVector3().LengthSquared() + Y.AsVector3().LengthSquared() + Z.AsVector3().LengthSquared()) / 3f;
            return Volume * Volume < square * square * square * 0.999f;
        }
    }

    private float Volume => Vector3.Dot(Vector3.Cross(X.AsVector3(), Y.AsVector3()), Z.AsVector3());
}
