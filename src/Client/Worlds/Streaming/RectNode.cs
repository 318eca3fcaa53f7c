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

    /// <summary>Files an item under the leaf that its centre lies in, or is nearest to.</summary>
    /// <remarks>On a border that is the leaf with the higher numbers. Things at the map's own edge have a leaf too, and so have those beyond it.</remarks>
    public virtual void Insert(SceneQtreeeUserData item)
    {
        if (_children is not [.., var last])
            return;
        Vector3 center = item.GetCenter();
        int column = center.X >= last.GetRect().XMin ? 1 : 0, row = center.Z >= last.GetRect().YMin ? 1 : 0;
        _children[2 * row + column].Insert(item);
    }
}
