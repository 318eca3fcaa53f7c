/*
 * Draws one batch of canvas elements as a single entry of the draw list, with clip and stencil
 * values taken from the batch's first element. Draw calls SetProperties, which turns role, depth
 * and clip into shader properties and remembers them in _values for the next comparison.
 */
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.UI.Surfaces;

namespace Engine.UI.Canvases;

/// <summary>What a canvas draws in one go, with its masks.</summary>
internal sealed class CanvasBatch() : SurfaceBatch("canvas")
{
    private static readonly int AlphaTex = Shader.PropertyToId("_AlphaTex");
    private static readonly int IsClipped = Shader.PropertyToId("_IsClipped");
    private static readonly int ClipRect = Shader.PropertyToId("_ClipRect");
    private static readonly int StencilReference = Shader.PropertyToId("_Stencil");
    private static readonly int StencilCompare = Shader.PropertyToId("_StencilComp");
    private static readonly int StencilPass = Shader.PropertyToId("_StencilOp");
    private static readonly int StencilReadMask = Shader.PropertyToId("_StencilReadMask");
    private static readonly int StencilWriteMask = Shader.PropertyToId("_StencilWriteMask");
    private static readonly int ColorMask = Shader.PropertyToId("_ColorMask");

    private readonly PropertySet _properties = new();
    private readonly MaterialVariant _shape = new("ALPHA_CLIP"); // of a mask, which leaves out what is transparent
    private DrawValues _values;

    public void Draw(DrawList list, in Matrix4x4 canvasToWorld, int sortingOrder, Vector3 sortPoint)
    {
        if (IsEmpty)
            return;
        SetProperties();
        // Masks and their ends use the alpha-clipped variant, since a pixel that the shader
        // discards leaves the stencil untouched: the mask gets the shape of its picture, not of
        // its mesh.
        list.Add(new()
        {
            Mesh = Mesh,
            Material = First.Role == StencilRole.Content ? Look.Material! : _shape.Of(Look.Material!),
            Matrix = canvasToWorld,
            Overrides = _properties,
            SortingOrder = sortingOrder,
            SortPoint = sortPoint,
        });
    }

    public override void Clear()
    {
        base.Clear();
        _properties.Clear();
        // Has to go with the properties: a batch with the same values as before would otherwise
        // return early from SetProperties and draw with an empty set.
        _values = default;
    }

    public override void Dispose()
    {
        base.Dispose();
        _shape.Destroy();
    }

    /// <summary>Writes only what differs from the last time, so that the device needn't read everything anew.</summary>
    private void SetProperties()
    {
        int depth = First.StencilDepth;
        // A mask at depth 1 tests the outer bit, 0x80, and sets its own, 0x40, from the reference
        // 0xC0. Its content at depth 2 tests both bits and writes none. Its end, also at depth 2,
        // tests both and zeroes only 0xC0 - 0x80 = 0x40.
        StencilValues stencil = First.Role switch
        {
            StencilRole.Content => new(MaskBits(depth), MaskBits(depth), 0, StencilOperation.Keep),
            StencilRole.EndOfMask => new(MaskBits(depth), MaskBits(depth), MaskBits(depth) - MaskBits(depth - 1), StencilOperation.Zero),
            _ => new(MaskBits(depth + 1), MaskBits(depth), MaskBits(depth + 1) - MaskBits(depth), StencilOperation.Replace),
        };
        // Holds the clip's rectangle, not the ClipArea, so that an area that has moved makes the
        // values differ.
        DrawValues values = new(Look.Texture, Look.AlphaTexture, First.Clip?.Rect, stencil, ShowsColor: First.Role is StencilRole.Content or StencilRole.VisibleMask);
        if (values == _values)
            return;
        _values = values;
        _properties.SetTexture(Material.MainTextureId, values.Texture);
        _properties.SetTexture(AlphaTex, values.AlphaTexture);
        _properties.SetFloat(IsClipped, values.Clip is null ? 0f : 1f);
        if (values.Clip is { } area)
            _properties.SetVector(ClipRect, new(area.Min, area.XMax, area.YMax));
        _properties.SetFloat(StencilReference, stencil.Reference);
        // At depth 0 there is no outer mask to match, so every pixel passes.
        _properties.SetFloat(StencilCompare, (float)(stencil.ReadMask == 0 ? CompareFunction.Always : CompareFunction.Equal));
        _properties.SetFloat(StencilPass, (float)stencil.Operation);
        _properties.SetFloat(StencilReadMask, stencil.ReadMask);
        _properties.SetFloat(StencilWriteMask, stencil.WriteMask);
        // With 0, a hidden mask or the end of a mask changes the stencil but no colour.
        _properties.SetFloat(ColorMask, values.ShowsColor ? 15f : 0f);
    }

    /// <summary>The bits that are set inside of all masks down to a depth.</summary>
    /// <remarks>Each mask has its own, from the highest on, so that things of the scene can mark areas with small numbers.</remarks>
    private static int MaskBits(int depth) => 0xFF00 >> depth & 0xFF;

    private readonly record struct DrawValues(Texture? Texture, Texture? AlphaTexture, Rect? Clip, StencilValues Stencil, bool ShowsColor);

    private readonly record struct StencilValues(int Reference, int ReadMask, int WriteMask, StencilOperation Operation);
}
