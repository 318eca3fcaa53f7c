namespace Client.Skills.Ranges;

/// <summary>A turn and a shift in space, the identity at first. The numbers name their row, then their column.</summary>
[ForScripts]
public sealed class RangeMatrix
{
    public float m00 = 1f, m10, m20, m30;
    public float m01, m11 = 1f, m21, m31;
    public float m02, m12, m22 = 1f, m32;
    public float m03, m13, m23, m33 = 1f;

    /// <summary>Turns about the vertical axis, by radians.</summary>
    public void RotateY(float angle)
    {
        (float sine, float cosine) = MathF.SinCos(angle);
        (m00, m02, m20, m22) = (cosine, sine, -sine, cosine);
    }
}
