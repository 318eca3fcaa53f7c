using Engine.Rendering.Meshes;

namespace Engine.Rendering.Textures;

/// <summary>A part of a texture that is drawn as one picture.</summary>
public sealed class Sprite : EngineObject
{
    private static readonly ushort[] QuadTriangles = [0, 1, 2, 2, 3, 0];

    private Vector2[]? _vertices, _texCoords;
    private ushort[] _triangles = QuadTriangles;
    private Mesh? _mesh;

    /// <param name="texture">The atlas or picture.</param>
    /// <param name="rect">The whole picture, in pixels from the texture's lower left corner.</param>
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
    public Texture2D? AlphaTexture { get; init; }

    /// <summary>The whole picture in pixels, cut-off transparent edges included.</summary>
    public Rect Rect { get; init; }

    /// <summary>The part that the texture really holds.</summary>
    public Rect TextureRect { get; init; }

    /// <summary>What was cut off: left, bottom, right, top, in pixels.</summary>
    public Vector4 Padding { get; init; }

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

    /// <summary>Whether the picture has an outline of its own instead of four corners.</summary>
    public bool HasOutline { get; private set; }

    /// <summary>The corners of the drawn part in units of the world, around the pivot.</summary>
    public ReadOnlySpan<Vector2> Vertices => _vertices ??= QuadVertices();

    /// <summary>One for each vertex, within the whole texture.</summary>
    public ReadOnlySpan<Vector2> TexCoords => _texCoords ??= QuadTexCoords();

    public ReadOnlySpan<ushort> Triangles => _triangles;

    internal Mesh Mesh
    {
        get
        {
            if (_mesh is null)
            {
                _mesh = new() { Name = Name, Vertices = Array.ConvertAll(Vertices.ToArray(), corner => new Vector3(corner, 0f)), TexCoords = TexCoords };
                _mesh.Triangles = Array.ConvertAll(_triangles, index => (int)index);
            }
            return _mesh;
        }
    }

    /// <summary>Replaces the four corners by a shape that leaves out transparent parts.</summary>
    public void SetOutline(Vector2[] vertices, Vector2[] texCoords, ushort[] triangles)
    {
        if (vertices.Length != texCoords.Length || triangles.Any(index => index >= vertices.Length))
            throw new ArgumentException("every vertex needs a texture coordinate, every index a vertex");
        (_vertices, _texCoords, _triangles) = (vertices, texCoords, triangles);
        HasOutline = true;
        _mesh = null;
    }

    private Vector2[] QuadVertices()
    {
        Vector2 low = new Vector2(Padding.X, Padding.Y) - Pivot * Rect.Size;
        Vector2 high = low + TextureRect.Size;
        return [low / PixelsPerUnit, new Vector2(low.X, high.Y) / PixelsPerUnit, high / PixelsPerUnit, new Vector2(high.X, low.Y) / PixelsPerUnit];
    }

    private Vector2[] QuadTexCoords()
    {
        Vector2 size = new(Texture.Width, Texture.Height);
        Vector2 low = TextureRect.Min / size, high = TextureRect.Max / size;
        return [low, new(low.X, high.Y), high, new(high.X, low.Y)];
    }
}
