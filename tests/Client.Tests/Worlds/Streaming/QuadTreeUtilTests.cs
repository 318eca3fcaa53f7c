using Client.Core;
using Client.Worlds.Streaming;

namespace Client.Tests.Worlds.Streaming;

public sealed class QuadTreeUtilTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(512f, 512f, 1024, 16f)]
    [InlineData(100f, 40f, 4, 50f)] // the quarters are too small on one axis
    [InlineData(10f, 10f, 4, 5f)]
    [InlineData(1e9f, 1e9f, 1, 3906250f)] // no map is that large; only the corner is near
    public void TreeIsCutDownToTheSmallestCells(float width, float height, int leafCount, float leafWidth)
    {
        RectNode root = Build(new(0f, 0f, width, height));
        QuadTreeNode corner = QuadTreeUtil.FindLeafAt(root, Vector2.Zero)!;
        HashSet<QuadTreeNode> leaves = [];
        QuadTreeUtil.CollectLeaves(root, corner, 10_000f, leaves);
        Assert.Equal(leafCount, leaves.Count);
        Assert.All(leaves, leaf => Assert.Equal(leafWidth, leaf.GetRect().Width));
    }

    [Fact]
    public void PointBelongsToTheLeafAboveItsBorder()
    {
        RectNode root = Build(new(-256f, -256f, 512f, 512f));
        Assert.Equal(Vector2.Zero, QuadTreeUtil.FindLeafAt(root, Vector2.Zero)!.GetRect().Min);
        Assert.Null(QuadTreeUtil.FindLeafAt(root, new(256f, 0f)));
        Assert.Null(QuadTreeUtil.FindLeafAt(root, new(0f, -257f)));
    }

    [Fact]
    public void LeavesBetweenTheRadiiAreNeitherLoadedNorUnloaded()
    {
        RectNode root = Build(new(0f, 0f, 1024f, 1024f));
        QuadTreeNode start = QuadTreeUtil.FindLeafAt(root, new(500f, 500f))!;
        (HashSet<QuadTreeNode> held, HashSet<QuadTreeNode> none) = QuadTreeUtil.QueryLeaves(root, start, []);
        Assert.Empty(none);
        Assert.Contains(start, held);
        Assert.Equal((0, 0), Counts(start));

        QuadTreeNode next = QuadTreeUtil.FindLeafAt(root, new(516f, 500f))!;
        (int toLoad, int toUnload) = Counts(next);
        int column = (int)Math.Sqrt(held.Count);
        Assert.Equal((column, 0), (toLoad, toUnload)); // the column behind is still near enough
        Assert.Equal(column, Counts(QuadTreeUtil.FindLeafAt(root, new(532f, 500f))!).ToUnload);

        (int ToLoad, int ToUnload) Counts(QuadTreeNode leaf)
        {
            (HashSet<QuadTreeNode> load, HashSet<QuadTreeNode> unload) = QuadTreeUtil.QueryLeaves(root, leaf, held);
            return (load.Count, unload.Count);
        }
    }

    [Fact]
    public void ItemBelongsToTheLeafOfItsCentre()
    {
        RectNode root = Build(new(0f, 0f, 64f, 64f)); // leaves of 16
        SceneQtreeeUserData item = new() { bounds = new(new(16f, 0f, 8f), new(16f, 1f, 16f)) };
        root.Insert(item);
        Assert.Contains(item, QuadTreeUtil.FindLeafAt(root, new(20f, 8f))!.GetOwnedItems());
        Assert.Empty(QuadTreeUtil.FindLeafAt(root, new(8f, 8f))!.GetOwnedItems());
        Assert.False(QuadTreeUtil.Intersects(item, new(24f, 0f, 8f, 8f))); // they only touch
        Assert.True(QuadTreeUtil.Intersects(new Rect(24f, 0f, 8f, 8f), new(16f, 8f), 8f)); // here that counts
    }

    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0f, 0.5f, false)]
    [InlineData(0.5f, 0f, false)]
    [InlineData(1f, 0.5f, true)]
    [InlineData(0.5f, 1f, true)]
    [InlineData(2f, 0.5f, false)]
    public void PolygonContainsWhatLiesWithinItsEdges(float x, float z, bool expected)
    {
        PolygonArea square = new([new(0f, 0f), new(1f, 0f), new(1f, 1f), new(0f, 1f)]);
        Assert.Equal(expected, square.Contains(new Vector3(x, 7f, z)));
        Assert.False(new PolygonArea([]).Contains(new Vector2(x, z)));
    }

    private static RectNode Build(Rect rect)
    {
        RectNode root = new(rect);
        QuadTreeUtil.Build(root);
        return root;
    }
}
