namespace HLVEngine.Navigation;

/// <summary>Free and blocked cells of the ground, each a metre wide.</summary>
/// <param name="Left">The x of the first column.</param>
/// <param name="Near">The z of the first row.</param>
/// <param name="Width">Cells a row.</param>
/// <param name="Bits">A bit a cell, row by row: set where the cell is free. The last byte may be used in part.</param>
public sealed record WalkBitmap(int Left, int Near, int Width, byte[] Bits)
{
    /// <summary>Whether the cell around a point is free; none is beyond the edges.</summary>
    public bool IsFree(float x, float z)
    {
        float column = MathF.Floor(x) - Left, row = MathF.Floor(z) - Near;
        if (!(column >= 0f && column < Width && row >= 0f && row < Bits.Length * 8f))
            return false; // also for what is no number
        long cell = (long)row * Width + (long)column;
        return cell >> 3 < Bits.Length && (Bits[cell >> 3] & (1 << (int)(cell & 7))) != 0;
    }
}
