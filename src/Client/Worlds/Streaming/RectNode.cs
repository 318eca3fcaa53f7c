namespace Client.Worlds.Streaming;

/// <summary>A node of the scene's quadtree: a rectangle of the ground, its y being the world's z.</summary>
public class RectNode(Rect rect)
{
    public const int ChildCount = 4;

    private RectNode[]? _children;

    public Rect GetRect() => rect;

    /// <summary>The four quarters; none on leaves.</summary>
    public RectNode[]? GetChildren() => _children;

    public virtual void SetChildren(RectNode[] children) => _children = children;

    /// <summary>Files an item under every leaf that its footprint overlaps.</summary>
    public virtual void Insert(SceneQtreeeUserData item)
    {
        if (_children is null || !QuadTreeUtil.Intersects(item, rect))
            return;
        foreach (RectNode child in _children)
            child.Insert(item);
    }
}
