using System.Runtime.InteropServices;

namespace Engine.Rendering.Textures;

/// <summary>Pixels for the graphics card, rows from the bottom up: a picture and, where wanted, its mipmaps, each half as large as the one before, down to one pixel.</summary>
/// <remarks>
/// Threads that load textures make the mipmaps, and give each pixel its alpha. Graphics drivers would keep the main thread
/// waiting, some for a tenth of a second. All lies outside of managed memory, where the garbage collector would halt the
/// game to move it.
/// </remarks>
internal sealed unsafe class MipChain : SafeHandle
{
    private readonly int[] _starts;

    public MipChain(int width, int height) : base(0, ownsHandle: true)
    {
        (Width, Height) = (width, height);
        _starts = new int[(int)Math.Log2(Math.Max(width, height)) + 2];
        for (int level = 0; level < _starts.Length - 1; level++)
        {
            (int levelWidth, int levelHeight) = SizeOf(level);
            _starts[level + 1] = _starts[level] + levelWidth * levelHeight;
        }
        SetHandle((nint)NativeMemory.Alloc((nuint)_starts[^1], (nuint)sizeof(Color32)));
    }

    public override bool IsInvalid => handle == 0;

    public int Width { get; }

    public int Height { get; }

    /// <summary>1 until there are mipmaps.</summary>
    public int LevelCount { get; private set; } = 1;

    /// <summary>The pixels of a level; 0 is the picture itself. Valid until this is disposed of.</summary>
    public Span<Color32> this[int level] => new((Color32*)handle + _starts[level], _starts[level + 1] - _starts[level]);

    public (int Width, int Height) SizeOf(int level) => (Math.Max(Width >> level, 1), Math.Max(Height >> level, 1));

    public void MakeMipmaps()
    {
        while (LevelCount < _starts.Length - 1)
            Halve(LevelCount++ - 1);
    }

    protected override bool ReleaseHandle()
    {
        NativeMemory.Free((void*)handle);
        return true;
    }

    /// <summary>Makes the next level of this one.</summary>
    private void Halve(int level)
    {
        (int width, int height) = SizeOf(level);
        (int halfWidth, int halfHeight) = SizeOf(level + 1);
        ReadOnlySpan<byte> pixels = MemoryMarshal.AsBytes(this[level]);
        Span<byte> half = MemoryMarshal.AsBytes(this[level + 1]);
        int row = width * sizeof(Color32), right = width > 1 ? sizeof(Color32) : 0, above = height > 1 ? row : 0;
        int target = 0;
        for (int y = 0; y < halfHeight; y++)
        {
            int source = y * 2 * row;
            for (int x = 0; x < halfWidth; x++, source += sizeof(Color32))
            {
                for (int i = 0; i < sizeof(Color32); i++, source++)
                    half[target++] = (byte)((pixels[source] + pixels[source + right] + pixels[source + above] + pixels[source + above + right] + 2) / 4);
            }
        }
    }
}
