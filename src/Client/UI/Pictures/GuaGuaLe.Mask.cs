/*
 * Keeps the cover as one alpha byte per pixel, which each stamp multiplies by what the brush
 * leaves. Until a brush is read its size is 0, and stamps change nothing. Stamping needs an
 * existing mask and only writes bytes, so a stroke has to end with FinishPainting, which applies
 * them to the texture and measures the removed share. Fill applies its bytes itself and is told
 * the share.
 */
using Engine.Rendering.Textures;

namespace Client.UI.Pictures;

// The mask and the stamps in it. Alpha 1 is covered.
public sealed partial class GuaGuaLe
{
    private const int MaskSize = 128;

    /// <summary>Pixels of the mask between the stamps of a stroke.</summary>
    private const int StampDistance = 3;

    /// <summary>How many pixels are looked at to tell how much is gone.</summary>
    private const int Samples = 100;

    private Texture2D? _mask; // owned
    private byte[] _brush = []; // alphas, the bottom row first
    private int _brushWidth, _brushHeight;

    private void ReadBrush(Texture2D texture)
    {
        if (!texture.IsReadable)
        {
            Log.Error($"{texture} can't be a brush: its pixels were given to the graphics device", this);
            return;
        }
        _brush = Array.ConvertAll(texture.GetPixels(), static pixel => pixel.A);
        (_brushWidth, _brushHeight) = (texture.Width, texture.Height);
    }

    private void Fill(byte alpha, float removed)
    {
        if (_mask is null)
            return;
        _mask.Bytes.Fill(alpha);
        _mask.MarkChanged(0, MaskSize);
        _mask.Apply();
        removedRate = removed;
    }

    private void StampLine((int X, int Y) from, (int X, int Y) to)
    {
        int distance = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        // Rounds up, so that no gap exceeds the stamp distance: 7 pixels give 3 steps and 4
        // stamps. A distance of 0 gives 0 steps and one stamp.
        int steps = (distance + StampDistance - 1) / StampDistance;
        for (int i = 0; i <= steps; i++)
        {
            float fraction = (float)i / Math.Max(steps, 1);
            Stamp((int)MathF.Floor(from.X + (to.X - from.X) * fraction), (int)MathF.Floor(from.Y + (to.Y - from.Y) * fraction));
        }
    }

    /// <summary>Goes on in a straight line to the edge of the card.</summary>
    private void StampToEdge((int X, int Y) from, Vector2 direction)
    {
        Vector2 step = direction.Normalized() * StampDistance;
        if (step == Vector2.Zero)
            return;
        // Begins one step on, because the callers stamp the starting point themselves.
        Vector2 position = new Vector2(from.X, from.Y) + step;
        while (position.X >= 0f && position.Y >= 0f && position.X < MaskSize && position.Y < MaskSize)
        {
            Stamp((int)position.X, (int)position.Y);
            position += step;
        }
    }

    private void Stamp(int x, int y)
    {
        Span<byte> mask = _mask!.Bytes;
        int left = x - _brushWidth / 2, bottom = y - _brushHeight / 2;
        for (int row = Math.Max(bottom, 0); row < Math.Min(bottom + _brushHeight, MaskSize); row++)
        {
            for (int column = Math.Max(left, 0); column < Math.Min(left + _brushWidth, MaskSize); column++)
            {
                ref byte alpha = ref mask[row * MaskSize + column];
                int kept = byte.MaxValue - _brush[(row - bottom) * _brushWidth + column - left];
                // Half of 255 is added to round to the nearest. Overlapping stamps multiply: a
                // brush alpha of 128 keeps 127, which turns 255 into 127 and then into 63.
                alpha = (byte)((alpha * kept + byte.MaxValue / 2) / byte.MaxValue);
            }
        }
    }

    private void FinishPainting()
    {
        _mask!.MarkChanged(0, MaskSize);
        _mask.Apply();
        ReadOnlySpan<byte> mask = _mask.Bytes;
        int gone = 0;
        for (int i = 0; i < Samples; i++)
        {
            // Spreads the samples evenly: of 16384 bytes it reads 0, 163, 327 and so on.
            if (mask[i * mask.Length / Samples] < 128)
                gone++;
        }
        removedRate = (float)gone / Samples;
    }
}
