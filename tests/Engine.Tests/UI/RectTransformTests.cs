/*
 * Checks how a RectTransform turns anchors, offsets, pivot and size into a place, and a place set
 * directly back into an anchored position. The tests build small trees with Make and read the
 * results without running a frame, so a new size of the parent must have reached the child by the
 * time it is read. Places count from the middle of the parent: in one of 400 x 200 the lower left
 * corner is (-200, -100).
 */
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class RectTransformTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AnchorsHoldTheRectangleInItsParent()
    {
        RectTransform parent = Make(null, new(400f, 200f)), child = Make(parent, new(100f, 50f));
        child.AnchorMin = child.AnchorMax = new(1f, 0f);
        child.AnchoredPosition = new(-60f, 30f);
        // The anchor is the lower right corner (200, -100), and (-60, 30) from there is (140,
        // -70). At a width of 600 the corner moves to 300 and the child to 240.
        Assert.Equal(new Vector3(140f, -70f, 0f), child.LocalPosition);

        parent.SizeDelta = new(600f, 200f);
        Assert.Equal(new Vector3(240f, -70f, 0f), child.LocalPosition);

        child.AnchorMin = Vector2.Zero;
        child.AnchorMax = Vector2.One;
        child.OffsetMin = new(10f, 20f);
        child.OffsetMax = new(-30f, -40f);
        // 600 - 10 - 30 and 200 - 20 - 40. The edges lie at -290 and 270, and at -80 and 60, so
        // the middle is -10 both ways.
        Assert.Equal(new Vector2(560f, 140f), child.Rect.Size);
        Assert.Equal(new Vector3(-10f, -10f, 0f), child.Position);
        Assert.Equal((new Vector2(10f, 20f), new Vector2(-30f, -40f)), (child.OffsetMin, child.OffsetMax));
    }

    [Fact]
    public void PositionSetDirectlyMovesTheAnchoredPosition()
    {
        RectTransform parent = Make(null, new(400f, 200f)), child = Make(parent, new(100f, 50f));
        child.AnchorMin = child.AnchorMax = Vector2.Zero;
        child.Position = new(7f, 8f, 9f);
        // (7, 8) counted from the corner (-200, -100). This distance stays when the parent grows:
        // -250 + 207 = -43.
        Assert.Equal(new Vector2(207f, 108f), child.AnchoredPosition);
        parent.SizeDelta = new(500f, 200f);
        Assert.Equal(new Vector3(-43f, 8f, 9f), child.Position);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void NewParentKeepsEitherThePlaceInTheWorldOrTheAnchoredOne(bool keepsWorld)
    {
        RectTransform parent = Make(null, new(400f, 200f)), child = Make(null, new(100f, 50f));
        parent.Position = new(1000f, 0f, 0f);
        child.AnchorMin = child.AnchorMax = Vector2.Zero;
        child.AnchoredPosition = new(10f, 20f);
        child.SetParent(parent, keepsWorld);
        // If the anchored position is kept, the child lands at 1000 - 200 + 10 = 810 and 0 - 100 +
        // 20 = -80.
        Assert.Equal(keepsWorld ? new Vector3(10f, 20f, 0f) : new Vector3(810f, -80f, 0f), child.Position);
    }

    [Fact]
    public void CloneHasThePlacementOfItsSource()
    {
        RectTransform parent = Make(null, new(400f, 200f)), child = Make(parent, new(100f, 50f));
        child.AnchorMin = Vector2.Zero;
        child.AnchorMax = new(1f, 0.5f);
        child.Pivot = new(0f, 1f);
        child.SizeDelta = new(-20f, 5f);
        child.AnchoredPosition = new(3f, 4f);
        var copy = (RectTransform)parent.GameObject.Clone().Transform.GetChild(0);
        Assert.Equal((child.Rect, child.LocalPosition, child.AnchoredPosition), (copy.Rect, copy.LocalPosition, copy.AnchoredPosition));

        RectTransform other = Make(null, new(800f, 200f));
        var inOther = (RectTransform)child.GameObject.Clone(other).Transform;
        // The stretched width follows the parent that the clone gets: 800 - 20, where the source
        // has 400 - 20.
        Assert.Equal(780f, inOther.Rect.Width);
    }

    [Theory]
    [InlineData(RectEdge.Left, -150f, 0f)]
    [InlineData(RectEdge.Right, 150f, 0f)]
    [InlineData(RectEdge.Top, 0f, 50f)]
    [InlineData(RectEdge.Bottom, 0f, -50f)]
    public void InsetIsCountedFromTheEdge(RectEdge edge, float x, float y)
    {
        RectTransform child = Make(Make(null, new(400f, 200f)), new(50f, 50f));
        child.SetInsetAndSize(edge, 20f, 60f);
        // For the left edge this is -200 + 20 + 30 = -150: the edge, the inset and half of the new
        // size. The other axis stays at 0.
        Assert.Equal(new Vector3(x, y, 0f), child.LocalPosition);
    }

    private static RectTransform Make(RectTransform? parent, Vector2 size)
    {
        var rect = (RectTransform)new GameObject("rect", typeof(RectTransform)).Transform;
        rect.SetParent(parent, keepWorldPlacement: false);
        rect.SizeDelta = size;
        return rect;
    }
}
