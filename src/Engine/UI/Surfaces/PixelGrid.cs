namespace Engine.UI.Surfaces;

/// <summary>How the pixels of the screen lie in a surface's own space.</summary>
/// <param name="LowerLeft">The corner of the screen.</param>
/// <param name="PixelsPerUnit">0 where they don't matter, as in the world.</param>
internal readonly record struct PixelGrid(Vector2 LowerLeft, float PixelsPerUnit)
{
    /// <summary>Moves something that is neither turned nor scaled so that its pixels meet those of the screen.</summary>
    public void Align(ref Matrix4x4 matrix)
    {
        if (PixelsPerUnit <= 0f
            || MathF.Abs(matrix.M11 - 1f) + MathF.Abs(matrix.M22 - 1f) + MathF.Abs(matrix.M12) + MathF.Abs(matrix.M21) >= 0.001f)
            return;
        matrix.M41 = MathF.Round((matrix.M41 - LowerLeft.X) * PixelsPerUnit) / PixelsPerUnit + LowerLeft.X;
        matrix.M42 = MathF.Round((matrix.M42 - LowerLeft.Y) * PixelsPerUnit) / PixelsPerUnit + LowerLeft.Y;
    }
}
