using Engine.Rendering;
using Engine.Rendering.Textures;

namespace Engine.UI.Fonts;

/// <summary>A texture atlas of glyphs, packed in rows of about equal height (shelf packing).</summary>
internal sealed class GlyphAtlas
{
    /// <summary>How wide and how high a picture may be, in pixels, to have room in an empty texture.</summary>
    public const int LargestPicture = LargestSize - 2 * Gap;

    private const int FirstSize = 512;
    private const int LargestSize = 4096;

    /// <summary>Keeps neighbours from showing when text is drawn larger or turned.</summary>
    private const int Gap = 1;

    private readonly List<Row> _rows = [];

    public Texture2D Texture { get; } = new(FirstSize, FirstSize, TextureFormat.Alpha8, mipmaps: false) { Name = "glyphs", Wrap = TextureWrap.Clamp };

    public GlyphAtlas() => Texture.Bytes.Clear();

    /// <summary>Finds room for a picture; the texture grows for it when it has to.</summary>
    /// <returns>False when the texture is full at its largest size.</returns>
    public bool TryAdd(GlyphBitmap picture, out int x, out int y)
    {
        while (!TryFindRoom(picture.Width + Gap, picture.Height + Gap, out x, out y))
        {
            if (!Grow())
                return false;
        }
        Span<byte> target = Texture.Bytes;
        for (int row = 0; row < picture.Height; row++) // the picture runs from the top, the texture from the bottom
        {
            picture.Pixels.AsSpan((picture.Height - 1 - row) * picture.Width, picture.Width)
                .CopyTo(target[((y + row) * Texture.Width + x)..]);
        }
        Texture.MarkChanged(y, y + picture.Height);
        Texture.Apply();
        return true;
    }

    public void Clear()
    {
        _rows.Clear();
        Texture.Bytes.Clear();
        Texture.MarkChanged(0, Texture.Height);
        Texture.Apply();
    }

    private bool TryFindRoom(int width, int height, out int x, out int y)
    {
        int top = Gap;
        for (int i = 0; i < _rows.Count; i++)
        {
            Row row = _rows[i];
            top = row.Y + row.Height;
            if (row.Height < height || row.Height > height + height / 4 + 2 || row.End + width > Texture.Width)
                continue;
            (x, y) = (row.End, row.Y);
            _rows[i] = row with { End = row.End + width };
            return true;
        }
        (x, y) = (Gap, top);
        if (top + height > Texture.Height || Gap + width > Texture.Width)
            return false;
        _rows.Add(new(top, height, Gap + width));
        return true;
    }

    /// <summary>Doubles the texture; the pictures keep their places in pixels.</summary>
    private bool Grow()
    {
        int width = Texture.Width, height = Texture.Height, limit = Math.Min(LargestSize, Graphics.Device.MaxTextureSize);
        (int newWidth, int newHeight) = width <= height ? (width * 2, height) : (width, height * 2);
        if (newWidth > limit || newHeight > limit)
            return false;
        byte[] old = Texture.Bytes.ToArray();
        Texture.Resize(newWidth, newHeight);
        Span<byte> bytes = Texture.Bytes;
        bytes.Clear();
        for (int row = 0; row < height; row++)
            old.AsSpan(row * width, width).CopyTo(bytes[(row * newWidth)..]);
        Texture.Apply();
        return true;
    }

    private readonly record struct Row(int Y, int Height, int End);
}
