namespace Engine.Rendering.Views;

/// <summary>Projection matrices for row vectors; the camera looks along -z, and depth runs from -1 to 1.</summary>
public static class Projections
{
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        near = MathF.Max(near, 0.001f);
        far = MathF.Max(far, near + 0.01f);
        float scale = 1f / MathF.Tan(fieldOfView * Scalar.DegreesToRadians / 2f);
        return new(
            scale / aspect, 0f, 0f, 0f,
            0f, scale, 0f, 0f,
            0f, 0f, (far + near) / (near - far), -1f,
            0f, 0f, 2f * far * near / (near - far), 0f);
    }

    /// <param name="halfHeight">Half of the height that is seen.</param>
    /// <param name="aspect">Width by height.</param>
    /// <param name="near">May be negative: behind the camera.</param>
    /// <param name="far">May lie before <paramref name="near"/>, which turns the depth round.</param>
    public static Matrix4x4 Orthographic(float halfHeight, float aspect, float near, float far)
        => Orthographic(-halfHeight * aspect, halfHeight * aspect, -halfHeight, halfHeight, near, far);

    public static Matrix4x4 Orthographic(float left, float right, float bottom, float top, float near, float far)
    {
        float depth = far == near ? 0.01f : far - near;
        return new(
            2f / (right - left), 0f, 0f, 0f,
            0f, 2f / (top - bottom), 0f, 0f,
            0f, 0f, -2f / depth, 0f,
            (left + right) / (left - right), (bottom + top) / (bottom - top), -(far + near) / depth, 1f);
    }

    /// <summary>Makes a projection oblique: its near plane becomes any plane, given in camera space.</summary>
    /// <remarks>What lies on the far side of the plane is kept; used to cut mirror pictures off at the mirror.</remarks>
    public static Matrix4x4 Oblique(in Matrix4x4 projection, Vector4 plane)
    {
        if (!Matrix4x4.Invert(projection, out Matrix4x4 inverse))
            return projection;
        Vector4 corner = Vector4.Transform(new Vector4(MathF.Sign(plane.X), MathF.Sign(plane.Y), 1f, 1f), inverse);
        Vector4 scaled = plane * (2f / Vector4.Dot(plane, corner));
        Matrix4x4 oblique = projection;
        oblique.M13 = scaled.X - projection.M14;
        oblique.M23 = scaled.Y - projection.M24;
        oblique.M33 = scaled.Z - projection.M34;
        oblique.M43 = scaled.W - projection.M44;
        return oblique;
    }
}
