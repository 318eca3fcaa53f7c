using System.Buffers;

namespace Engine.Rendering.Textures;

/// <summary>The pixels of a picture file, rows from the bottom up as textures have them.</summary>
/// <remarks>They lie in memory that the next picture takes again: loading many shouldn't make the garbage collector halt the game.</remarks>
/// <param name="width">In pixels.</param>
/// <param name="height">In pixels.</param>
/// <param name="bytesPerPixel">3, or 4 with alpha.</param>
internal sealed class DecodedImage(int width, int height, int bytesPerPixel) : IDisposable
{
    private readonly byte[] _pixels = ArrayPool<byte>.Shared.Rent(width * height * bytesPerPixel);

    public int Width => width;

    public int Height => height;

    public int BytesPerPixel => bytesPerPixel;

    public ReadOnlySpan<byte> Pixels => _pixels.AsSpan(0, width * height * bytesPerPixel);

    /// <summary>One row, counted from the top as files do it.</summary>
    public Span<byte> this[int row] => _pixels.AsSpan((height - 1 - row) * width * bytesPerPixel, width * bytesPerPixel);

    /// <summary>To be called once.</summary>
    public void Dispose() => ArrayPool<byte>.Shared.Return(_pixels);
}
