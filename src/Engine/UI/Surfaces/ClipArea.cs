namespace Engine.UI.Surfaces;

/// <summary>The part of a surface that elements are seen in.</summary>
internal sealed class ClipArea
{
    /// <summary>In the surface's own space.</summary>
    public Rect Rect { get; private set; }

    /// <summary>Whether the edges were moved last time.</summary>
    public bool HasChanged { get; private set; }

    public void MoveTo(Rect rect)
    {
        HasChanged = rect != Rect;
        Rect = rect;
    }
}
