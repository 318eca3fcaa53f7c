namespace Client.Worlds.Streaming;

/// <summary>A leaf of the scene's quadtree.</summary>
public sealed class QuadTreeNode(Rect rect) : RectNode(rect)
{
    private readonly HashSet<SceneQtreeeUserData> _ownedItems = [];

    /// <summary>The items whose centre lies in this leaf; each item has one such leaf.</summary>
    public HashSet<SceneQtreeeUserData> GetOwnedItems() => _ownedItems;

    /// <summary>A leaf has no children.</summary>
    public override void SetChildren(RectNode[] children) { }

    public override void Insert(SceneQtreeeUserData item) => _ownedItems.Add(item);
}
