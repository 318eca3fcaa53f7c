namespace HLVEngine.Navigation;

/// <summary>Free and blocked cells of the ground, each a metre wide.</summary>
/// <param name="left">The x of the first column.</param>
/// <param name="near">The z of the first row.</param>
/// <param name="width">Cells a row.</param>
/// <param name="bits">A bit a cell, row by row: set where the cell is free. The last byte may be used in part.</param>
public sealed class WalkBitmap(int left, int near, int width, byte[] bits)
{
    public int Left => left;

    public int Near => near;

    public int Width => width;

    public ReadOnlySpan<byte> Bits => bits;

    /// <summary>Whether the cell around a point is free; none is beyond the edges.</summary>
    public bool IsFree(float x, float z)
    {
        float column = MathF.Floor(x) - left, row = MathF.Floor(z) - near;
        if (!(column >= 0f && column < width && row >= 0f && row < bits.Length * 8f))
            return false; // also for what is no number
        long cell = (long)row * width + (long)column;
        return cell >> 3 < bits.Length && (bits[cell >> 3] & (1 << (int)(cell & 7))) != 0;
    }
}
