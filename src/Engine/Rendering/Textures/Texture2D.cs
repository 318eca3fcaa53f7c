using System.Runtime.InteropServices;
using StbImageWriteSharp;

namespace Engine.Rendering.Textures;

/// <summary>A picture made of pixels that code can read and write. Rows run from the bottom up.</summary>
/// <remarks>Written pixels show after <see cref="Apply"/>.</remarks>
[ForScripts]
public sealed class Texture2D : Texture
{
    private const int MostPixels = 1 << 28;

    private byte[] _pixels = [];

    public Texture2D(int width, int height, TextureFormat format = TextureFormat.RGBA32, bool mipmaps = true)
    {
        HasMipmaps = mipmaps;
        Reset(width, height, format);
        _pixels.AsSpan().Fill(255);
    }

    /// <summary>One white pixel.</summary>
    public static Texture2D White => Shared(ref field, "white", Color32.White);

    /// <summary>One black pixel.</summary>
    public static Texture2D Black => Shared(ref field, "black", new(0, 0, 0));

    /// <summary>A normal map without any bumps.</summary>
    public static Texture2D FlatNormal => Shared(ref field, "flat normal", new(128, 128, 255));

    public TextureFormat Format { get; private set; }

    public bool HasMipmaps { get; internal set; }

    /// <summary>False once <see cref="Apply"/> has given the pixels away; reading them then fails.</summary>
    public bool IsReadable { get; private set; } = true;

    public int BytesPerPixel => Format switch
    {
        TextureFormat.Alpha8 => 1,
        TextureFormat.RGB24 or TextureFormat.DXT1 => 3,
        _ => 4,
    };

    /// <summary>The stored bytes, rows from the bottom. After writing to them call <see cref="MarkChanged"/>.</summary>
    [NotForScripts]
    public Span<byte> Bytes => Readable();

    /// <summary>The rows that the device hasn't got yet; empty when the start isn't below the end.</summary>
    internal (int Start, int End) ChangedRows { get; set; }

    /// <summary>Set by <see cref="Apply"/>; the device clears it.</summary>
    internal bool NeedsUpload { get; private set; } = true;

    /// <summary>The pixels that were given up, until the device has them.</summary>
    internal MipChain? GivenUp { get; private set; }

    /// <summary>Makes a texture from the bytes of a PNG, JPEG or TGA file; none when they are damaged.</summary>
    /// <param name="mipmaps">Whether it is also shown from afar.</param>
    /// <param name="giveUpPixels">As <see cref="Apply"/> does.</param>
    public static Texture2D? FromImage(ReadOnlySpan<byte> file, bool mipmaps = true, bool giveUpPixels = false)
    {
        Texture2D texture = new(1, 1, TextureFormat.RGB24, mipmaps);
        return texture.Load(file, ImageFile.MostPixels, giveUpPixels) ? texture : null;
    }

    public Color32 GetPixel(int x, int y) => Read(Readable(), WrapCoordinate(y, Height) * Width + WrapCoordinate(x, Width));

    public void SetPixel(int x, int y, Color32 color)
    {
        if ((uint)x >= (uint)Width || (uint)y >= (uint)Height)
            return;
        Write(Readable(), y * Width + x, color);
        MarkChanged(y, y + 1);
    }

    /// <summary>The colour at texture coordinates, blended between the pixels around them.</summary>
    public Color GetPixelBilinear(float u, float v)
    {
        float x = u * Width - 0.5f, y = v * Height - 0.5f;
        int left = (int)MathF.Floor(x), bottom = (int)MathF.Floor(y);
        Color low = Color.Lerp(GetPixel(left, bottom), GetPixel(left + 1, bottom), x - left);
        Color high = Color.Lerp(GetPixel(left, bottom + 1), GetPixel(left + 1, bottom + 1), x - left);
        return Color.Lerp(low, high, y - bottom);
    }

    /// <summary>All pixels, row by row from the bottom left.</summary>
    public Color32[] GetPixels() => GetPixels(0, 0, Width, Height);

    public Color32[] GetPixels(int x, int y, int width, int height)
    {
        CheckArea(x, y, width, height);
        Span<byte> bytes = Readable();
        var colors = new Color32[width * height];
        for (int row = 0; row < height; row++)
        {
            for (int column = 0; column < width; column++)
                colors[row * width + column] = Read(bytes, (y + row) * Width + x + column);
        }
        return colors;
    }

    public void SetPixels(ReadOnlySpan<Color32> colors) => SetPixels(0, 0, Width, Height, colors);

    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<Color32> colors)
    {
        CheckArea(x, y, width, height);
        if (colors.Length < width * height)
            throw new ArgumentException($"{width * height} pixels are needed, not {colors.Length}", nameof(colors));
        Span<byte> bytes = Readable();
        for (int row = 0; row < height; row++)
        {
            for (int column = 0; column < width; column++)
                Write(bytes, (y + row) * Width + x + column, colors[row * width + column]);
        }
        MarkChanged(y, y + height);
    }

    /// <summary>Notes that rows from the start up to, but not including, the end were written.</summary>
    public void MarkChanged(int startRow, int endRow)
        => ChangedRows = ChangedRows.Start < ChangedRows.End
            ? (Math.Min(ChangedRows.Start, startRow), Math.Max(ChangedRows.End, endRow))
            : (startRow, endRow);

    /// <summary>Shows what was written.</summary>
    /// <param name="giveUpPixels">Frees the pixels here once the graphics device has them.</param>
    public void Apply(bool giveUpPixels = false)
    {
        if (ChangedRows.Start < ChangedRows.End)
            AskForUpload();
        if (!giveUpPixels || !IsReadable)
            return;
        GiveUp(NeedsUpload ? CopyPixels() : null);
    }

    /// <summary>Changes the size; the old pixels are lost.</summary>
    public void Resize(int width, int height) => Reset(width, height, Format);

    /// <summary>Takes size and pixels from the bytes of a PNG, JPEG or TGA file. False, and unchanged, when they are damaged.</summary>
    /// <param name="mostPixels">A larger picture counts as damaged.</param>
    public bool LoadImage(ReadOnlySpan<byte> file, int mostPixels = ImageFile.MostPixels) => Load(file, mostPixels, giveUpPixels: false);

    /// <summary>Copies pixels from <see cref="RenderTexture.Active"/>, or from the screen without one; then call <see cref="Apply"/>.</summary>
    /// <param name="area">What to read, in pixels from the lower left corner; only what lies within the source is read.</param>
    public void ReadPixels(Rect area, int x = 0, int y = 0)
    {
        Rect source = area.Intersect(Graphics.WholeOf(RenderTexture.Active)).Intersect(new(area.X, area.Y, Width - x, Height - y));
        int width = (int)source.Width, height = (int)source.Height;
        var pixels = new Color32[width * height];
        Graphics.Device.Read(RenderTexture.Active, (int)source.X, (int)source.Y, width, height, pixels);
        SetPixels(x + (int)(source.X - area.X), y + (int)(source.Y - area.Y), width, height, pixels);
    }

    public byte[] EncodeToPng()
    {
        int components = BytesPerPixel == 3 ? 3 : 4; // PNG has no picture of alpha alone
        ReadOnlySpan<byte> bytes = BytesPerPixel == 1 ? MemoryMarshal.AsBytes<Color32>(GetPixels()) : Readable();
        byte[] fromTop = bytes.ToArray();
        FlipRows(fromTop, Width * components);
        using MemoryStream stream = new();
        new ImageWriter().WritePng(fromTop, Width, Height, (ColorComponents)components, stream);
        return stream.ToArray();
    }

    /// <summary>All pixels, without mipmaps yet.</summary>
    internal MipChain CopyPixels()
    {
        MipChain copy = new(Width, Height);
        Span<byte> bytes = Readable();
        Span<Color32> pixels = copy[0];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = Read(bytes, i);
        return copy;
    }

    /// <summary>Frees the pixels that were given up.</summary>
    internal void NoteUploaded()
    {
        NeedsUpload = false;
        ChangedRows = default;
        DropGivenUp();
    }

    protected override void ReleaseResources()
    {
        base.ReleaseResources();
        DropGivenUp();
    }

    private bool Load(ReadOnlySpan<byte> file, int mostPixels, bool giveUpPixels)
    {
        if (ImageFile.Read(file, mostPixels) is not { } image)
            return false;
        Reset(image.Pixels.Width, image.Pixels.Height, image.HasAlpha ? TextureFormat.RGBA32 : TextureFormat.RGB24, giveUpPixels ? [] : null);
        if (giveUpPixels)
        {
            GiveUp(image.Pixels);
            return true;
        }
        SetPixels(image.Pixels[0]);
        image.Pixels.Dispose();
        return true;
    }

    /// <param name="pixels">None: the device has them.</param>
    private void GiveUp(MipChain? pixels)
    {
        if (HasMipmaps)
            pixels?.MakeMipmaps();
        GivenUp = pixels;
        IsReadable = false;
        _pixels = [];
    }

    /// <summary>Files begin with the highest row, textures with the lowest.</summary>
    private static void FlipRows(Span<byte> pixels, int rowLength)
    {
        byte[] kept = new byte[rowLength];
        for (int low = 0, high = pixels.Length - rowLength; low < high; low += rowLength, high -= rowLength)
        {
            Span<byte> first = pixels.Slice(low, rowLength), last = pixels.Slice(high, rowLength);
            first.CopyTo(kept);
            last.CopyTo(first);
            kept.CopyTo(last);
        }
    }

    private static Texture2D Shared(ref Texture2D? texture, string name, Color32 color)
    {
        if (texture.Exists())
            return texture;
        texture = new Texture2D(1, 1, TextureFormat.RGBA32, mipmaps: false) { Name = name, Filter = TextureFilter.Point };
        texture.SetPixel(0, 0, color);
        return texture;
    }

    private void Reset(int width, int height, TextureFormat format, byte[]? pixels = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        ArgumentOutOfRangeException.ThrowIfGreaterThan((long)width * height, MostPixels);
        Width = width;
        Height = height;
        Format = format;
        IsReadable = true;
        _pixels = pixels ?? new byte[width * height * BytesPerPixel];
        DropGivenUp();
        ChangedRows = (0, height);
        AskForUpload();
    }

    private void DropGivenUp()
    {
        GivenUp?.Dispose();
        GivenUp = null;
    }

    private void AskForUpload()
    {
        NeedsUpload = true;
        PictureVersion++;
    }

    private Span<byte> Readable()
        => IsReadable ? _pixels : throw new InvalidOperationException($"the pixels of {this} were given to the graphics device and can't be read");

    private Color32 Read(ReadOnlySpan<byte> bytes, int pixel) => BytesPerPixel switch
    {
        1 => new(255, 255, 255, bytes[pixel]),
        3 => new(bytes[pixel * 3], bytes[pixel * 3 + 1], bytes[pixel * 3 + 2]),
        _ => MemoryMarshal.Cast<byte, Color32>(bytes)[pixel],
    };

    private void Write(Span<byte> bytes, int pixel, Color32 color)
    {
        switch (BytesPerPixel)
        {
            case 1:
                bytes[pixel] = color.A;
                break;
            case 3:
                (bytes[pixel * 3], bytes[pixel * 3 + 1], bytes[pixel * 3 + 2]) = (color.R, color.G, color.B);
                break;
            default:
                MemoryMarshal.Cast<byte, Color32>(bytes)[pixel] = color;
                break;
        }
    }

    private int WrapCoordinate(int value, int size)
        => Wrap == TextureWrap.Repeat ? ((value % size) + size) % size : Math.Clamp(value, 0, size - 1);

    private void CheckArea(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height)
            throw new ArgumentException($"the area {x}, {y}, {width} x {height} leaves the texture of {Width} x {Height}");
    }
}
