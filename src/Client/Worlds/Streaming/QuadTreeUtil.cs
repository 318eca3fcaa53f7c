namespace Client.Worlds.Streaming;

/// <summary>Builds and searches the scene's quadtree. Points and rectangles lie on the ground: their y is the world's z.</summary>
public static class QuadTreeUtil
{
    /// <summary>How often a map is cut at most: 65536 leaves, each 64 m wide on a map of 16 km.</summary>
    private const int MostCuts = 8;

    private static readonly QuadTreeVisitHandler CreateInnerNode = rect => new(rect);
    private static readonly QuadTreeVisitHandler CreateLeafNode = rect => new QuadTreeNode(rect);

    /// <summary>Whether an item's footprint overlaps a rectangle; touching doesn't count.</summary>
    public static bool Intersects(SceneQtreeeUserData item, Rect rect)
    {
        Vector3 center = item.GetCenter(), extents = item.GetExtends();
        return new Rect(center.X - extents.X, center.Z - extents.Z, 2f * extents.X, 2f * extents.Z).Overlaps(rect);
    }

    /// <summary>Whether a rectangle meets the square around a point; touching counts.</summary>
    /// <param name="radius">Half the side of the square.</param>
    public static bool Intersects(Rect rect, Vector2 point, float radius)
        => rect.XMin <= point.X + radius && rect.XMax >= point.X - radius
            && rect.YMin <= point.Y + radius && rect.YMax >= point.Y - radius;

    /// <summary>Cuts a node into quarters, and those again while they are large enough.</summary>
    public static void Build(RectNode node) => Build(node, cuts: 1);

    private static void Build(RectNode node, int cuts)
    {
        Rect rect = node.GetRect();
        float width = rect.Width / 2f, height = rect.Height / 2f;
        bool isCutAgain = cuts < MostCuts && width >= QuadTreeSettings.MinCellSize && height >= QuadTreeSettings.MinCellSize;
        QuadTreeVisitHandler create = isCutAgain ? CreateInnerNode : CreateLeafNode;
        RectNode[] children =
        [
            create(new(rect.XMin, rect.YMin, width, height)),
            create(new(rect.XMin + width, rect.YMin, width, height)),
            create(new(rect.XMin, rect.YMin + height, width, height)),
            create(new(rect.XMin + width, rect.YMin + height, width, height)),
        ];
        node.SetChildren(children);
        if (!isCutAgain)
            return;
        foreach (RectNode child in children)
            Build(child, cuts + 1);
    }

    /// <summary>The leaf under a point; none outside the tree.</summary>
    public static QuadTreeNode? FindLeafAt(RectNode node, Vector2 point)
    {
        if (!node.GetRect().Contains(point))
            return null;
        return node as QuadTreeNode ?? node.GetChildren()?.Select(child => FindLeafAt(child, point)).FirstOrDefault(found => found is not null);
    }

    /// <summary>Adds the leaves that meet the square around the centre of a leaf.</summary>
    /// <param name="radius">Half the side of the square.</param>
    public static void CollectLeaves(RectNode node, QuadTreeNode leaf, float radius, HashSet<QuadTreeNode> leaves)
    {
        if (!Intersects(node.GetRect(), leaf.GetRect().Center, radius))
            return;
        if (node is QuadTreeNode found)
        {
            leaves.Add(found);
            return;
        }
        foreach (RectNode child in node.GetChildren() ?? [])
            CollectLeaves(child, leaf, radius, leaves);
    }

    /// <summary>Works out what changes when the player has come into a leaf.</summary>
    /// <param name="held">The leaves whose objects are there now.</param>
    public static (HashSet<QuadTreeNode> ToLoad, HashSet<QuadTreeNode> ToUnload) QueryLeaves(
        RectNode root, QuadTreeNode leaf, HashSet<QuadTreeNode> held)
    {
        (HashSet<QuadTreeNode> toLoad, HashSet<QuadTreeNode> toUnload) = ([], []);
        QueryLeaves(root, leaf, held, toLoad, toUnload);
        return (toLoad, toUnload);
    }

    /// <summary>The same without garbage: fills two sets anew.</summary>
    public static void QueryLeaves(
        RectNode root, QuadTreeNode leaf, HashSet<QuadTreeNode> held, HashSet<QuadTreeNode> toLoad, HashSet<QuadTreeNode> toUnload)
    {
        toLoad.Clear();
        CollectLeaves(root, leaf, QuadTreeSettings.LoadRadius, toLoad);
        toLoad.ExceptWith(held);

        toUnload.Clear();
        foreach (QuadTreeNode one in held)
        {
            if (!Intersects(one.GetRect(), leaf.GetRect().Center, QuadTreeSettings.UnloadRadius))
                toUnload.Add(one);
        }
    }
}
