using Engine.UI.Elements;

namespace Engine.UI.Canvases;

/// <summary>The part of a surface that is seen; on a canvas, what a rectangle mask and those above it leave.</summary>
internal sealed class ClipArea
{
    private RectMask2D _mask = null!;
    private ClipArea? _outer;

    /// <summary>In the surface's own space.</summary>
    public Rect Rect { get; private set; }

    /// <summary>Whether the edges were moved last time.</summary>
    public bool HasChanged { get; private set; }

    /// <summary>Takes over a mask and the area it lies in.</summary>
    public ClipArea Of(RectMask2D mask, ClipArea? outer)
    {
        (_mask, _outer) = (mask, outer);
        return this;
    }

    /// <summary>Follows the mask; outer areas come first.</summary>
    public void Update(in Matrix4x4 worldToCanvas)
    {
        Rect rect = Project(_mask.RectTransform.Rect, _mask.Transform.LocalToWorld * worldToCanvas);
        if (_outer is not null)
            rect = rect.Intersect(_outer.Rect);
        MoveTo(rect);
    }

    public void MoveTo(Rect rect)
    {
        HasChanged = rect != Rect;
        Rect = rect;
    }

    /// <summary>The upright box around a rectangle after a transformation.</summary>
    public static Rect Project(Rect rect, in Matrix4x4 matrix)
    {
        Vector2 center = Vector2.Transform(rect.Center, matrix);
        Vector2 half = rect.Size / 2f;
        Vector2 extents = new(
            MathF.Abs(matrix.M11) * half.X + MathF.Abs(matrix.M21) * half.Y,
            MathF.Abs(matrix.M12) * half.X + MathF.Abs(matrix.M22) * half.Y);
        return new(center - extents, extents * 2f);
    }
}
