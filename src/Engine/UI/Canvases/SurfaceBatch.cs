using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Engine.UI.Canvases;

/// <summary>Neighbouring elements that are drawn in one go.</summary>
internal sealed class SurfaceBatch : IDisposable
{
    private static readonly int AlphaTex = Shader.PropertyToId("_AlphaTex");
    private static readonly int ClipRect = Shader.PropertyToId("_ClipRect");
    private static readonly int StencilReference = Shader.PropertyToId("_Stencil");
    private static readonly int StencilCompare = Shader.PropertyToId("_StencilComp");
    private static readonly int StencilPass = Shader.PropertyToId("_StencilOp");
    private static readonly int StencilReadMask = Shader.PropertyToId("_StencilReadMask");
    private static readonly int StencilWriteMask = Shader.PropertyToId("_StencilWriteMask");
    private static readonly int ColorMask = Shader.PropertyToId("_ColorMask");

    private static readonly Vector4 Unclipped = new(-1e9f, -1e9f, 1e9f, 1e9f);

    private readonly AreaIndex _covered = new();
    private readonly MergedMesh _mesh = new("canvas");
    private readonly PropertySet _properties = new();

    private SurfaceElement _first = null!;
    private Material? _shape, _shapeSource; // of a mask, which leaves out what is transparent
    private DrawValues _values;

    public int Layer => _first.Drawn.Layer;

    public void Begin(SurfaceElement first)
    {
        _first = first;
        _mesh.Clear();
        _covered.Clear();
    }

    /// <summary>Whether an element can be drawn together with those that are here.</summary>
    public bool Takes(SurfaceElement element)
        => _first.Role == StencilRole.Content && element.Role == StencilRole.Content
            && _first.StencilDepth == element.StencilDepth && _first.Clip == element.Clip
            && (_first.Drawn with { VertexCount = 0, IndexCount = 0 }) == (element.Drawn with { VertexCount = 0, IndexCount = 0 });

    /// <summary>Whether drawing an element before this batch would change the picture.</summary>
    public bool Blocks(SurfaceElement element)
        => _first.Role != StencilRole.Content || element.Role != StencilRole.Content || _first.StencilDepth != element.StencilDepth
            || _covered.Overlaps(element.Bounds);

    public void Add(SurfaceElement element, in Matrix4x4 toCanvas)
    {
        element.Batch = this;
        element.FirstVertex = _mesh.Add(element.Graphic.Mesh, toCanvas, TintOf(element));
        _covered.Add(element.Bounds);
    }

    /// <summary>Fills an element's part of the vertices.</summary>
    public void Write(SurfaceElement element, in Matrix4x4 toCanvas)
        => _mesh.Write(element.FirstVertex, element.Graphic.Mesh, toCanvas, TintOf(element));

    public void Draw(DrawList list, in Matrix4x4 canvasToWorld, int sortingOrder, Vector3 sortPoint)
    {
        if (_mesh.IsEmpty)
            return;
        SetProperties();
        list.Add(new()
        {
            Mesh = _mesh.Finish(),
            Material = _first.Role == StencilRole.Content ? _first.Drawn.Material! : ShapeMaterial(_first.Drawn.Material!),
            Matrix = canvasToWorld,
            Overrides = _properties,
            SortingOrder = sortingOrder,
            SortPoint = sortPoint,
        });
    }

    public void Dispose()
    {
        _mesh.Dispose();
        _shape?.DestroyNow();
    }

    private static Color TintOf(SurfaceElement element) => element.Graphic.Tint * new Color(1f, 1f, 1f, element.Alpha);

    /// <summary>Writes only what differs from the last time, so that the device needn't read everything anew.</summary>
    private void SetProperties()
    {
        int depth = _first.StencilDepth;
        StencilValues stencil = _first.Role switch
        {
            StencilRole.Content => new(MaskBits(depth), MaskBits(depth), 0, StencilOperation.Keep),
            StencilRole.EndOfMask => new(MaskBits(depth), MaskBits(depth), MaskBits(depth) - MaskBits(depth - 1), StencilOperation.Zero),
            _ => new(MaskBits(depth + 1), MaskBits(depth), MaskBits(depth + 1) - MaskBits(depth), StencilOperation.Replace),
        };
        Rect? clip = _first.Clip?.Rect;
        DrawValues values = new(
            _first.Drawn.Texture, _first.Drawn.AlphaTexture, clip is { } area ? new(area.Min, area.XMax, area.YMax) : Unclipped,
            stencil, ShowsColor: _first.Role is StencilRole.Content or StencilRole.VisibleMask);
        if (values == _values)
            return;
        _values = values;
        _properties.SetTexture(Material.MainTextureId, values.Texture);
        _properties.SetTexture(AlphaTex, values.AlphaTexture);
        _properties.SetVector(ClipRect, values.Clip);
        _properties.SetFloat(StencilReference, stencil.Reference);
        _properties.SetFloat(StencilCompare, (float)(stencil.ReadMask == 0 ? CompareFunction.Always : CompareFunction.Equal));
        _properties.SetFloat(StencilPass, (float)stencil.Operation);
        _properties.SetFloat(StencilReadMask, stencil.ReadMask);
        _properties.SetFloat(StencilWriteMask, stencil.WriteMask);
        _properties.SetFloat(ColorMask, values.ShowsColor ? 15f : 0f);
    }

    /// <summary>The bits that are set inside of all masks down to a depth.</summary>
    /// <remarks>Each mask has its own, from the highest on, so that things of the scene can mark areas with small numbers.</remarks>
    private static int MaskBits(int depth) => 0xFF00 >> depth & 0xFF;

    private Material ShapeMaterial(Material source)
    {
        if (_shape.Exists() && _shapeSource == source)
            return _shape;
        _shape?.DestroyNow();
        _shapeSource = source;
        _shape = new(source);
        _shape.EnableKeyword("ALPHA_CLIP");
        return _shape;
    }

    private readonly record struct DrawValues(
        Texture? Texture, Texture? AlphaTexture, Vector4 Clip, StencilValues Stencil, bool ShowsColor);

    private readonly record struct StencilValues(int Reference, int ReadMask, int WriteMask, StencilOperation Operation);
}
