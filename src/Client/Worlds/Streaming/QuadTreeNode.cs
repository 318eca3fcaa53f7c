namespace Client.Worlds.Streaming;

/// <summary>A leaf of the scene's quadtree.</summary>
public sealed class QuadTreeNode(Rect rect) : RectNode(rect)
{
    private readonly HashSet<SceneQtreeeUserData> _ownedItems = [];
    private readonly HashSet<SceneQtreeeUserData> _overlappingItems = [];

    /// <summary>The items whose centre lies in this leaf; each item has at most one such leaf.</summary>
    public HashSet<SceneQtreeeUserData> GetOwnedItems() => _ownedItems;

    /// <summary>A leaf has no children.</summary>
    public override void SetChildren(RectNode[] children) { }

    public override void Insert(SceneQtreeeUserData item)
    {
        if (!QuadTreeUtil.Intersects(item, GetRect()))
            return;
        Vector3 center = item.GetCenter();
        bool isOwned = GetRect().Contains(new Vector2(center.X, center.Z));
        (isOwned ? _ownedItems : _overlappingItems).Add(item);
    }
}
