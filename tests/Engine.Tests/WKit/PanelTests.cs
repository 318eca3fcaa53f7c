/*
 * Checks how panels turn their widgets into draws: order, merging, clipping, anchoring and the
 * reuse of meshes. A test builds widgets under the toolkit's root or under panels of its own, runs
 * frames so that changes take effect, and then examines Drawn, where what lies lowest comes first.
 * Textures and clip values are read from a draw's Overrides. Positions are in interface units,
 * with a widget's place at its centre.
 */
using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.Tests.WKit;

public sealed class PanelTests : IDisposable
{
    private readonly Toolkit _toolkit = new();

    public void Dispose() => _toolkit.Dispose();

    /// <summary>
    /// The height grows when the screen is too narrow for a width of 1920: 1920 * 960 / 1280 =
    /// 1440. On the widest screen that sum gives just 810, so 1080 stays.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 1080f)]
    [InlineData(1280, 960, 1440f)]
    [InlineData(2560, 1080, 1080f)]
    public void WholeAreaOfTheInterfaceIsSeenOnEveryScreen(int width, int height, float expected)
    {
        WKRoot root = _toolkit.Root.GetComponent<WKRoot>()!;
        root.FitWidth = true;
        Graphics.Device.Resize(width, height);
        _toolkit.Frames();
        Assert.Equal(expected, root.ActiveHeight);
        // The scale makes the active height 2 units high in the world.
        Assert.Equal(2f / expected, root.Transform.LocalScale.Z);
    }

    [Fact]
    public void DepthDecidesTheOrderAndNeighboursOfOneLookAreDrawnTogether()
    {
        Texture2D other = new(4, 4);
        for (int i = 0; i < 3; i++)
        {
            _toolkit.AddArea(0f, 0f, 10, 10);
            _toolkit.AddArea(0f, 0f, 10, 10, depth: 1).Texture = other;
        }
        _toolkit.Frames();
        // Widgets were added in turn, but sorting by depth brings those of one texture together,
        // so six widgets need two draws.
        Assert.Equal([Texture2D.White, other], DrawnTextures());
        WKTexture top = _toolkit.AddArea(0f, 0f, 10, 10, depth: 2);
        _toolkit.Frames();
        // The new widget looks like the lowest ones but can't join them, because the other texture
        // lies between. At depth -1 it is their neighbour and the third draw goes away.
        Assert.Equal([Texture2D.White, other, Texture2D.White], DrawnTextures());
        top.Depth = -1;
        _toolkit.Frames();
        Assert.Equal(2, _toolkit.Drawn.Count);
    }

    /// <summary>
    /// The faulty widget throws when its panel asks for the texture. The frame must go on, so the
    /// one draw left is that of the other panel.
    /// </summary>
    [Fact]
    public void PanelThatFailsCostsOnlyItself()
    {
        Toolkit.Add<FaultyWidget>(Toolkit.Add<WKPanel>(_toolkit.Root.Transform).Transform);
        WKPanel whole = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        whole.Depth = 1;
        _toolkit.AddArea(0f, 0f, 10, 10, parent: whole.Transform);
        _toolkit.Frames();
        Assert.Single(_toolkit.Drawn);
    }

    [Fact]
    public void PanelWithALowerDepthLiesBelowWhateverItsWidgetsSay()
    {
        WKPanel low = Toolkit.Add<WKPanel>(_toolkit.Root.Transform), high = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        (low.Depth, high.Depth) = (2, 3);
        Texture2D one = new(4, 4), two = new(4, 4);
        _toolkit.AddArea(0f, 0f, 10, 10, depth: 100, low.Transform).Texture = one;
        WKTexture moving = _toolkit.AddArea(0f, 0f, 10, 10, depth: 0, high.Transform);
        moving.Texture = two;
        _toolkit.Frames();
        // Depth 100 counts only within its own panel, so it stays below depth 0 in the higher one.
        Assert.Equal([one, two], DrawnTextures());
        low.Depth = 4;
        _toolkit.Frames();
        Assert.Equal([two, one], DrawnTextures());
        moving.Transform.SetParent(low.Transform);
        _toolkit.Frames();
        Assert.Equal(low, moving.Panel);
        // The order is the same as before but now has another reason: both widgets share a panel,
        // where 0 lies below 100.
        Assert.Equal([two, one], DrawnTextures());
    }

    [Fact]
    public void UnchangedPanelLeavesItsMeshesAlone()
    {
        WKTexture first = _toolkit.AddArea(0f, 0f, 10, 10), second = _toolkit.AddArea(20f, 0f, 10, 10);
        _toolkit.Frames(2);
        Mesh mesh = _toolkit.Drawn[0].Mesh;
        int version = mesh.Version;
        _toolkit.Frames(3);
        // The version tells whether the mesh was written to, so frames without a change must leave
        // it as it is.
        Assert.Equal(version, mesh.Version);
        second.Alpha = 0.5f;
        first.Transform.LocalPosition = new(-100f, 0f, 0f);
        _toolkit.Frames();
        Assert.Equal(mesh, _toolkit.Drawn[0].Mesh);
        // The widget is 10 wide around -100, so its left edge is at -105. The second widget's
        // corners start at 4, and its alpha of 0.5 becomes 128 of 255.
        Assert.Equal(-105f, mesh.Vertices[0].X, 0.01f);
        Assert.Equal(128, mesh.Colors[4].A);
    }

    [Fact]
    public void PanelWithinAnotherIsCutOffByBoth()
    {
        WKPanel outer = Toolkit.Add<WKPanel>(_toolkit.Root.Transform, 100f), inner = Toolkit.Add<WKPanel>(outer.Transform, 50f);
        (outer.Clipping, outer.BaseClipRegion, outer.ClipSoftness) = (WKClipping.Soft, new(0f, 0f, 200f, 200f), new(10f));
        (inner.Clipping, inner.BaseClipRegion, inner.ClipSoftness) = (WKClipping.Soft, new(0f, 0f, 200f, 100f), new(2f));
        WKTexture area = _toolkit.AddArea(0f, 0f, 500, 500, parent: inner.Transform);
        _toolkit.Frames();
        PropertySet values = _toolkit.Drawn[0].Overrides!;
        // In units of the root, the outer panel shows 0 to 200 and the inner one, at 150, 50 to
        // 250. They share 50 to 200, which is -100 to 50 as seen from the inner panel.
        Assert.Equal(new(-100f, -50f, 50f, 50f), values.GetVector(Shader.PropertyToId("_ClipRect")), new NearVector(0.01f));
        // The values are one over the softness for left, bottom, right and top. Only the right
        // edge comes from the outer panel, so it has 1/10 where the others have 1/2.
        Assert.Equal(new(0.5f, 0.5f, 0.1f, 0.5f), values.GetVector(Shader.PropertyToId("_ClipSharpness")), new NearVector(0.01f));

        Vector3[] corners = Array.ConvertAll(inner.getClipRect()!, _toolkit.Root.Transform.InverseTransformPoint);
        Assert.Equal(new(50f, -50f, 0f), corners[0], new NearVector(0.01f));
        Assert.Equal(new(200f, 50f, 0f), corners[2], new NearVector(0.01f));
        // The area's centre moves to 550 and its left edge to 300, past the shared end at 200, so
        // the draw is dropped altogether.
        area.Transform.LocalPosition = new(400f, 0f, 0f);
        _toolkit.Frames();
        Assert.Empty(_toolkit.Drawn);
    }

    [Fact]
    public void WidgetFollowsItsAnchorsAndKeepsThePlaceItIsGiven()
    {
        WKTexture target = _toolkit.AddArea(100f, 100f, 200, 100), widget = _toolkit.AddArea(0f, 0f, 10, 10);
        widget.LeftAnchor.Target = widget.RightAnchor.Target = widget.BottomAnchor.Target = target.Transform;
        (widget.LeftAnchor.Absolute, widget.RightAnchor.Absolute, widget.BottomAnchor.Relative) = (10, -10, 1f);
        _toolkit.Frames();
        // The target spans 0 to 200 across and 50 to 150 up. The sides become 10 and 190, so 180
        // wide. The bottom sits on the target's top at 150, and with no top anchor the height
        // stays 10, which puts the centre at 155.
        Assert.Equal((180, 10, new Vector3(100f, 155f, 0f)), (widget.Width, widget.Height, widget.Transform.LocalPosition));

        // Being placed by hand rewrites the anchors' offsets instead of being undone by them. The
        // centre goes to (25, 10) and then follows the target by 7 to 32.
        widget.SetRect(0f, 0f, 50f, 20f);
        target.Transform.LocalPosition += new Vector3(7f, 0f, 0f);
        _toolkit.Frames();
        Assert.Equal((50, 20, new Vector3(32f, 10f, 0f)), (widget.Width, widget.Height, widget.Transform.LocalPosition));
    }

    [Fact]
    public void WidgetThatLeftItsPanelComesBackWhenItChanges()
    {
        WKTexture area = _toolkit.AddArea(0f, 0f, 10, 10);
        _toolkit.Frames();
        area.LeavePanel();
        // Frames alone don't bring the widget back; it takes a change, as made below.
        _toolkit.Frames();
        Assert.Null(area.Panel);
        Assert.Empty(_toolkit.Drawn);
        area.MarkChanged();
        _toolkit.Frames();
        Assert.Single(_toolkit.Drawn);
    }

    private IEnumerable<Texture?> DrawnTextures() => _toolkit.Drawn.Select(draw => draw.Overrides!.GetTexture(Material.MainTextureId));

    private sealed class FaultyWidget : WKWidget
    {
        /// <summary>
        /// Throws on being read, which makes the panel fail in the middle of its work.
        /// </summary>
        public override Texture MainTexture => throw new InvalidOperationException("a fault");
    }
}
