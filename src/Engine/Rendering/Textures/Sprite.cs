using Engine.Rendering.Meshes;

namespace Engine.Rendering.Textures;

/// <summary>A part of a texture that is drawn as one picture.</summary>
[ForScripts]
public sealed class Sprite : EngineObject
{
    private Vector2[]? _vertices, _texCoords;
    private ushort[] _triangles = [];
    private Mesh? _mesh;

    /// <param name="texture">The atlas or picture.</param>
    /// <param name="rect">The part that it shows, in pixels from the texture's lower left corner.</param>
    /// <param name="pivot">The point that stands at the object's place, as a fraction of the picture.</param>
    /// <param name="pixelsPerUnit">How many pixels make one unit of the world.</param>
    /// <param name="border">The parts that don't stretch: left, bottom, right, top, in pixels.</param>
    public Sprite(Texture2D texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100f, Vector4 border = default)
    {
        if (rect.XMin < 0f || rect.YMin < 0f || rect.XMax > texture.Width || rect.YMax > texture.Height)
            throw new ArgumentException($"{rect} leaves the texture of {texture.Width} x {texture.Height}", nameof(rect));
        Texture = texture;
        Rect = TextureRect = rect;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit > 0f ? pixelsPerUnit : 100f;
        Border = border;
        Name = texture.Name;
    }

    /// <summary>The whole texture as one picture around its centre.</summary>
    public Sprite(Texture2D texture) : this(texture, new(0f, 0f, texture.Width, texture.Height), new(0.5f, 0.5f)) { }

    public Texture2D Texture { get; }

    /// <summary>The alpha of a picture whose own texture holds colours only.</summary>
    public Texture2D? AlphaTexture { get => field.IfExists(); init; }

    /// <summary>The whole picture in pixels, cut-off transparent edges included.</summary>
    public Rect Rect { get; private set; }

    /// <summary>The part that the texture really holds.</summary>
    public Rect TextureRect { get; }

    /// <summary>Transparent edges that were cut off: left, bottom, right, top, in pixels.</summary>
    public Vector4 Padding
    {
        get;
        init
        {
            field = value;
            Rect = Rect.FromMinMax(TextureRect.Min - new Vector2(value.X, value.Y), TextureRect.Max + new Vector2(value.Z, value.W));
        }
    }

    /// <summary>The parts that don't stretch: left, bottom, right, top, in pixels.</summary>
    public Vector4 Border { get; }

    /// <summary>As a fraction of the picture.</summary>
    public Vector2 Pivot { get; }

    public float PixelsPerUnit { get; }

    /// <summary>The whole picture in units of the world, around the pivot.</summary>
    public Bounds Bounds
    {
        get
        {
            Vector2 size = Rect.Size / PixelsPerUnit;
            return new(new((new Vector2(0.5f) - Pivot) * size, 0f), new(size, 0f));
        }
    }

    /// <summary>The corners of the drawn part in units of the world, around the pivot.</summary>
    public ReadOnlySpan<Vector2> Vertices => Shaped()._vertices;

    /// <summary>One for each vertex, within the whole texture.</summary>
    public ReadOnlySpan<Vector2> TexCoords => Shaped()._texCoords;

    public ReadOnlySpan<ushort> Triangles => Shaped()._triangles;

    internal Mesh Mesh
    {
        get
        {
            if (_mesh is null)
            {
                _mesh = new() { Name = Name, Vertices = Array.ConvertAll(Vertices.ToArray(), corner => new Vector3(corner, 0f)), TexCoords = TexCoords };
                _mesh.Triangles = Array.ConvertAll(Shaped()._triangles, index => (int)index);
            }
            return _mesh;
        }
    }

    /// <summary>Replaces the four corners by a shape that leaves out transparent parts.</summary>
    /// <param name="points">In pixels from the lower left corner of the whole picture; beyond the part in the texture there is nothing to show.</param>
    /// <param name="triangles">Three numbers of points each.</param>
    public void SetOutline(ReadOnlySpan<Vector2> points, ushort[] triangles)
    {
        foreach (ushort index in triangles)
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, points.Length, nameof(triangles));
        Vector2 low = TextureRect.Min - Rect.Min, high = TextureRect.Max - Rect.Min, size = new(Texture.Width, Texture.Height);
        _vertices = new Vector2[points.Length];
        _texCoords = new Vector2[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            Vector2 point = Vector2.Clamp(points[i], low, high);
            _vertices[i] = (point - Pivot * Rect.Size) / PixelsPerUnit;
            _texCoords[i] = (Rect.Min + point) / size;
        }
        _triangles = triangles;
        _mesh = null;
    }

    /// <summary>A picture without an outline of its own is a rectangle.</summary>
    private Sprite Shaped()
    {
        if (_vertices is null)
        {
            Vector2 low = TextureRect.Min - Rect.Min, high = TextureRect.Max - Rect.Min;
            SetOutline([low, new(low.X, high.Y), high, new(high.X, low.Y)], [0, 1, 2, 2, 3, 0]);
        }
        return this;
    }
}
