using System.Runtime.InteropServices;

namespace Engine.Rendering.Textures;

/// <summary>Pixels that wait for the graphics card: a picture and, where wanted, its mipmaps, each half as large as the one before, down to one pixel.</summary>
/// <remarks>
/// Threads that load textures make the mipmaps. Graphics drivers would keep the main thread waiting, some for a tenth of
/// a second. All lies outside of managed memory, where the garbage collector would halt the game to move it.
/// </remarks>
internal sealed unsafe class MipChain : SafeHandle
{
    private readonly int _width, _height;

    /// <param name="pixels">With one, three or four bytes for each; three get alpha, which drivers would be slow to add.</param>
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="hasMipmaps">Whether there is more than the picture itself.</param>
    public MipChain(ReadOnlySpan<byte> pixels, int width, int height, bool hasMipmaps) : base(0, ownsHandle: true)
    {
        (_width, _height) = (width, height);
        int pixelCount = width * height, bytesPerPixel = pixels.Length / pixelCount;
        BytesPerPixel = bytesPerPixel == 3 ? 4 : bytesPerPixel;
        LevelCount = hasMipmaps ? (int)Math.Log2(Math.Max(width, height)) + 1 : 1;
        SetHandle((nint)NativeMemory.Alloc((nuint)StartOf(LevelCount)));
        if (bytesPerPixel == 3)
            AddAlpha(pixels, MemoryMarshal.Cast<byte, Color32>(this[0]));
        else
            pixels.CopyTo(this[0]);
        for (int level = 1; level < LevelCount; level++)
            Halve(level - 1);
    }

    public override bool IsInvalid => handle == 0;

    public int BytesPerPixel { get; }

    public int LevelCount { get; }

    /// <summary>The pixels of a level; 0 is the picture itself. Valid until this is disposed of.</summary>
    public Span<byte> this[int level] => new((byte*)handle + StartOf(level), LengthOf(level));

    public (int Width, int Height) SizeOf(int level) => (Math.Max(_width >> level, 1), Math.Max(_height >> level, 1));

    protected override bool ReleaseHandle()
    {
        NativeMemory.Free((void*)handle);
        return true;
    }

    private int LengthOf(int level)
    {
        (int width, int height) = SizeOf(level);
        return width * height * BytesPerPixel;
    }

    private long StartOf(int level)
    {
        long start = 0;
        for (int before = 0; before < level; before++)
            start += LengthOf(before);
        return start;
    }

    private static void AddAlpha(ReadOnlySpan<byte> pixels, Span<Color32> colors)
    {
        for (int i = 0, source = 0; i < colors.Length; i++, source += 3)
            colors[i] = new(pixels[source], pixels[source + 1], pixels[source + 2]);
    }

    /// <summary>Makes the next level of this one.</summary>
    private void Halve(int level)
    {
        (int width, int height) = SizeOf(level);
        (int halfWidth, int halfHeight) = SizeOf(level + 1);
        ReadOnlySpan<byte> pixels = this[level];
        Span<byte> half = this[level + 1];
        int row = width * BytesPerPixel, right = width > 1 ? BytesPerPixel : 0, above = height > 1 ? row : 0;
        int target = 0;
        for (int y = 0; y < halfHeight; y++)
        {
            int source = y * 2 * row;
            for (int x = 0; x < halfWidth; x++, source += BytesPerPixel)
            {
                for (int i = 0; i < BytesPerPixel; i++, source++)
                    half[target++] = (byte)((pixels[source] + pixels[source + right] + pixels[source + above] + pixels[source + above + right] + 2) / 4);
            }
        }
    }
}
