using Client.Core;
using Client.Lua;
using Client.Tests.Lua;
using Client.UI;
using Client.UI.Toolkit;
using Engine.Rendering;
using Engine.Rendering.Views;
using Engine.WKit.Controls;
using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Client.Tests.UI;

public sealed class ToolkitLayoutTests : IDisposable
{
    private readonly World _world;
    private readonly GameObject _root;

    public ToolkitLayoutTests()
    {
        Graphics.Device.Resize(1920, 1080);
        _world = new();
        _root = new("root", typeof(WKRoot), typeof(WKPanel)) { Layer = GameLayers.UIForever };
        Camera camera = Add<Camera>(_root);
        (camera.IsOrthographic, camera.OrthographicSize, camera.NearPlane, camera.FarPlane) = (true, 1f, -2f, 2f);
        camera.GameObject.AddComponent<WKEventCamera>();
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0, 4, "0,0 100,0 200,0 300,0")]
    [InlineData(3, 5, "0,0 100,0 200,0 0,-40 100,-40")]
    [InlineData(2, 0, "")]
    [InlineData(2, -3, "")]
    public void ListPlacesCopiesInRows(int columns, int count, string expected)
    {
        UIList list = MakeList();
        (list.columns, list.itemCount) = (columns, count);
        list.Resize();
        Assert.Equal(Math.Max(count, 0), list.children.Count);
        _world.RunFrame(0.02f);
        Assert.Equal(expected, string.Join(' ', list.children.Select(item => $"{(int)item.Transform.LocalPosition.X},{(int)item.Transform.LocalPosition.Y}")));
    }

    [Fact]
    public void ListGrowsAndShrinksAtItsEnd()
    {
        UIList list = MakeList();
        GameObject other = Add<WKWidget>(list.GameObject).GameObject;
        list.itemCount = 2;
        _world.RunFrame(0.02f);
        GameObject first = list.children[0];
        (list.itemCount, list.direction) = (5, UIList.Direction.Up);
        list.Reposition();
        Assert.Equal("item_3 item_4 item_5", string.Join(' ', list.children.Skip(2).Select(item => item.Name)));
        list.itemCount = 1;
        list.repositionNow = true;
        _world.RunFrame(0.02f);
        Assert.Same(first, Assert.Single(list.children));
        Assert.Equal((3, "_hidden", false), (list.Transform.ChildCount, other.Name, other.ActiveSelf));
    }

    [Fact]
    public void MarkIsAtItsPlaceInTheFirstPictureOfItsPanel()
    {
        KXMark mark = Add<WKWidget>(_root).GameObject.AddComponent<KXMark>();
        (mark.index, mark.maxIndex) = (1, 2);
        mark.GameObject.SetActive(false);
        Add<Opener>(_root).Panel = mark.GameObject;
        _world.RunFrame(0.02f);
        float first = mark.Transform.LocalPosition.X;
        _world.RunFrame(0.02f);
        Assert.Equal((true, mark.Transform.LocalPosition.X), (first > 0f, first));
    }

    [Fact]
    public void SmallItemsStandInTheMiddleOfTheirRow()
    {
        UIList list = MakeList();
        list.itemCount = 2;
        list.Resize();
        list.children[0].GetComponent<WKWidget>()!.Height = 100;
        _world.RunFrame(0.02f);
        Assert.Equal([0f, -30f], list.children.Select(item => item.Transform.LocalPosition.Y));
    }

    [Fact]
    public void GridSwitchesOffWhatIsOutOfSight()
    {
        GameObject view = Add<WKPanel>(_root).GameObject;
        WKPanel panel = view.GetComponent<WKPanel>()!;
        (panel.Clipping, panel.BaseClipRegion) = (WKClipping.Soft, new(0f, 0f, 200f, 100f));
        view.AddComponent<WKScrollView>();
        UIBetterGrid grid = Add<UIBetterGrid>(_root);
        grid.Transform.SetParent(view.Transform, keepWorldPlacement: false); // as scripts do
        grid.Transform.LocalPosition = new(-100f, 45f, 0f);
        grid.cullContent = true;
        grid.AddChildList([.. Enumerable.Range(0, 10).Select(_ => Item().Transform)]);
        Assert.Equal("0 1 2", Seen());
        panel.ClipOffset = new(0f, -190f);
        Assert.Equal("4 5 6 7", Seen());
        panel.BaseClipRegion = new(0f, -50f, 200f, 200f); // the window is higher now
        Assert.Equal("4 5 6 7 8 9", Seen());
        Assert.Equal(10, view.Clone(_root.Transform).GetComponentInChildren<UIBetterGrid>()!.GetChildListCount());
        grid.cullContent = false;
        Assert.Equal("0 1 2 3 4 5 6 7 8 9", Seen());
        grid.GetChild(0)!.GameObject.Destroy();
        grid.RemoveAt(9);
        Assert.Equal(8, grid.GetChildListCount());
        grid.GameObject.Destroy();
        _world.RunFrame(0.02f);
        Assert.Null(panel.ClipMoved);

        string Seen() => string.Join(' ', Enumerable.Range(0, grid.GetChildListCount()).Where(index => grid.GetChild(index)!.GameObject.ActiveSelf));
    }

    [Fact]
    public void LongGridScrollsToWhatIsSwitchedOff()
    {
        GameObject view = Add<WKPanel>(_root).GameObject;
        WKPanel panel = view.GetComponent<WKPanel>()!;
        (panel.Clipping, panel.BaseClipRegion) = (WKClipping.Soft, new(0f, 0f, 200f, 100f));
        WKScrollView scroll = view.AddComponent<WKScrollView>();
        UIBetterGrid grid = Add<UIBetterGrid>(view);
        grid.cullContent = true;
        grid.AddChildList([.. Enumerable.Range(0, 60).Select(_ => Item().Transform)]);
        grid.AutoScrollDown();
        AssertSeen(59);
        grid.DragToMakeVisible(20, 13f);
        AssertSeen(20);
        grid.DragToMakeVisible(44, 13f);
        AssertSeen(44);
        scroll.ContentPivot = WKPivot.TopLeft;
        scroll.ResetPosition();
        AssertSeen(0);

        void AssertSeen(int index)
        {
            for (int i = 0; i < 120; i++)
                _world.RunFrame(0.02f);
            Transform item = grid.GetChild(index)!;
            Rect rect = item.GameObject.GetComponent<WKWidget>()!.LocalRect;
            Vector2 middle = view.Transform.InverseTransformPoint(item.TransformPoint(new(rect.Center, 0f))).AsVector2();
            Assert.True(item.GameObject.ActiveSelf && panel.LocalRect.Contains(middle), $"item {index} lies at {middle}, {panel.LocalRect} is seen");
        }
    }

    [Fact]
    public void CacheShowsAsManyCopiesAsWanted()
    {
        UIGmoCache cache = Add<UIGmoCache>(_root);
        cache.count = 2; // without a template nothing can be shown
        (cache.parent, cache.prefab) = (cache.GameObject, Item(cache.GameObject));
        foreach ((int count, int shown) in new[] { (3, 3), (1, 1), (-1, 0), (2, 2) })
        {
            cache.count = count;
            Assert.Equal(shown, cache.Transform.Children.ToArray().Skip(1).Count(child => child.GameObject.ActiveSelf));
        }
        Assert.Equal(4, cache.Transform.ChildCount);
        Assert.Null(cache.GetByIndex(2));

        GameObject other = Item(cache.GameObject), last = Item(cache.GameObject);
        cache.prefab!.Transform.SiblingIndex = 4; // between them
        cache.count = 3;
        GameObject[] order = [other, cache.prefab, .. Enumerable.Range(0, 3).Select(i => cache.GetByIndex(i)!), last];
        Assert.Equal(order, cache.Transform.Children.ToArray().Select(child => child.GameObject));
        cache.prefab.Transform.SetParent(_root.Transform);
        cache.count = 2;
        Assert.Equal(order.Except([cache.prefab]), cache.Transform.Children.ToArray().Select(child => child.GameObject));
    }

    [Fact]
    public void ClonesKnowTheCopiesThatTheyBringAlong()
    {
        UIGmoCache cache = Add<UIGmoCache>(_root);
        (cache.parent, cache.prefab, cache.count) = (cache.GameObject, Item(cache.GameObject), 3);
        UIGmoCache otherCache = cache.GameObject.Clone(_root.Transform).GetComponent<UIGmoCache>()!;
        otherCache.count++;
        Assert.Equal((3, 1 + 4), (cache.count, otherCache.Transform.ChildCount));

        UIGmoCache far = Add<UIGmoCache>(_root);
        (far.parent, far.prefab, far.count) = (_root, Item(), 2);
        GameObject shown = far.GetByIndex(1)!;
        far.GameObject.Clone(_root.Transform).GetComponent<UIGmoCache>()!.count = 1;
        Assert.True(shown.ActiveSelf, "the clone makes its own ones");

        GameObject panel = Add<WKWidget>(_root).GameObject, grid = Add<WKWidget>(panel).GameObject;
        panel.SetActive(false);
        UIGmoCache beside = Add<UIGmoCache>(panel);
        (beside.parent, beside.prefab, beside.count) = (grid, Item(), 2); // before the panel is seen
        panel.SetActive(true);
        beside.count = 2;
        GameObject otherPanel = panel.Clone(_root.Transform);
        otherPanel.GetComponentInChildren<UIGmoCache>()!.count = 2;
        Assert.Equal((2, 2), (grid.Transform.ChildCount, otherPanel.Transform.GetChild(0).ChildCount));

        UIList list = MakeList();
        list.itemCount = 2;
        _world.RunFrame(0.02f);
        list.children[1].Layer = 7;
        UIList otherList = list.GameObject.Clone(_root.Transform).GetComponent<UIList>()!;
        otherList.itemCount = 3;
        otherList.Reposition();
        Assert.Equal((7, 1 + 3), (otherList.children[1].Layer, otherList.Transform.ChildCount));
    }

    [Fact]
    public void WildNumbersOfCopiesDontEndTheGame()
    {
        UIGmoCache cache = Add<UIGmoCache>(_root);
        (cache.parent, cache.prefab) = (cache.GameObject, Item(cache.GameObject));
        cache.count = int.MaxValue;
        UIList list = MakeList();
        list.itemCount = int.MaxValue;
        list.Resize();
        Assert.Equal(cache.count, list.children.Count);
    }

    [Theory]
    [InlineData(UIBoundsAnchor.Side.TopRight, WKPivot.TopRight, 0f, 150f, 130f)]
    [InlineData(UIBoundsAnchor.Side.Left, WKPivot.Left, 0.5f, 50f, 0f)]
    [InlineData(UIBoundsAnchor.Side.Center, WKPivot.Center, 0f, 0f, 0f)]
    public void AnchorPutsAPointOfTheObjectOnOneOfTheArea(UIBoundsAnchor.Side side, WKPivot pivot, float offset, float x, float y)
    {
        WKPanel panel = Add<WKPanel>(_root);
        (panel.Clipping, panel.BaseClipRegion) = (WKClipping.Soft, new(0f, 0f, 400f, 300f));
        WKWidget widget = Add<WKWidget>(_root);
        (widget.Width, widget.Height) = (100, 40);
        UIBoundsAnchor anchor = widget.GameObject.AddComponent<UIBoundsAnchor>();
        (anchor.container, anchor.side, anchor.boundsPivot, anchor.relativeOffset) = (panel.GameObject, side, pivot, new(offset, 0f));
        _world.RunFrame(0.02f);
        Assert.Equal((x, y), (MathF.Round(widget.Transform.LocalPosition.X, 2), MathF.Round(widget.Transform.LocalPosition.Y, 2)));
    }

    [Fact]
    public void SnapsFollowTheScreen()
    {
        WKWidget resized = Add<WKWidget>(_root), scaled = Add<WKWidget>(_root);
        (scaled.Width, scaled.Height) = (1280, 720);
        resized.GameObject.AddComponent<UIResizedSnap>().container = _root;
        scaled.GameObject.AddComponent<UIScaledSnap>().container = _root;
        WKWidget frame = Add<WKWidget>(_root), within = Add<WKWidget>(_root), hidden = Add<WKWidget>(_root);
        frame.LeftAnchor.Target = frame.RightAnchor.Target = _root.Transform;
        within.GameObject.AddComponent<UIResizedSnap>().container = frame.GameObject;
        UIBoundsAnchor corner = hidden.GameObject.AddComponent<UIBoundsAnchor>();
        (corner.container, corner.side, corner.boundsPivot) = (_root, UIBoundsAnchor.Side.Right, WKPivot.Right);
        _world.RunFrame(0.02f);
        Assert.Equal((1920, 1080, 1.5f), (resized.Width, resized.Height, MathF.Round(scaled.Transform.LocalScale.X, 3)));
        WKWidget copy = resized.GameObject.Clone(_root.Transform).GetComponent<WKWidget>()!;
        Transform cornerCopy = hidden.GameObject.Clone(_root.Transform).Transform;
        hidden.GameObject.SetActive(false);
        Graphics.Device.Resize(2560, 1080);
        _world.RunFrame(0.02f);
        Assert.Equal((2560, 1230f), (copy.Width, MathF.Round(cornerCopy.LocalPosition.X)));
        Assert.Equal((2560, 1080, 2f), (resized.Width, resized.Height, MathF.Round(scaled.Transform.LocalScale.X, 3)));
        Assert.Equal(2560, within.Width);
        hidden.GameObject.SetActive(true);
        _world.RunFrame(0.02f);
        Assert.Equal(1230f, hidden.Transform.LocalPosition.X, 0.01f);
        Graphics.Device.Resize(1920, 1080);
    }

    [Fact]
    public void ModelIsFilmedWhereItsWidgetIsSeen()
    {
        WKPanel panel = Add<WKPanel>(_root);
        (panel.Clipping, panel.BaseClipRegion) = (WKClipping.Soft, new(0f, 0f, 400f, 300f));
        UIModel view = Add<UIModel>(panel.GameObject);
        (view.Width, view.Height) = (192, 108);
        GameObject model = new("model");
        view.CallLater(() => view.modelSceneObject = model, 0f); // late in the frame, whose picture it is part of
        _world.RunFrame(0.02f);
        Assert.Equal(0.1f, view.modelCamera!.Viewport.Width, 0.001f);
        float full = model.Transform.Position.X;
        view.Transform.LocalPosition = new(200f, 0f, 0f); // its right half is cut off
        _world.RunFrame(0.02f);
        Assert.Equal(0.05f, view.modelCamera.Viewport.Width, 0.001f);
        Assert.Equal(1.5f * 96f / 540f, model.Transform.Position.X - full, 0.001f);
        view.Transform.LocalPosition = new(500f, 0f, 0f);
        _world.RunFrame(0.02f);
        Assert.False(view.modelCamera.Enabled);
        view.GameObject.SetActive(false);
        Assert.False(model.ActiveSelf);

        view.GameObject.SetActive(true);
        view.GameObject.Clone().DestroyNow();
        _world.RunFrame(0.02f);
        Assert.True(view.modelCamera.Exists()); // a copy has its own
    }

    [Fact]
    public void ActivatorsThatWatchEachOtherComeToAnEnd()
    {
        UIActivator one = Add<UIActivator>(_root), other = Add<UIActivator>(_root);
        GameObject target = new("target");
        (one.objects, one.targets) = ([other.GameObject], [target]);
        (other.objects, other.whenHidden) = ([one.GameObject], true);
        _world.RunFrame(0.02f);
        Assert.Equal(one.State, target.ActiveSelf);
        Assert.Equal(one.State, other.State);
    }

    [Fact]
    public void ScriptsFillListsAndGrids()
    {
        using ScriptHost scripts = new();
        UIList list = MakeList();
        UIBetterGrid grid = Add<UIBetterGrid>(_root);
        foreach ((string name, object value) in new (string, object)[] { ("list", list), ("grid", grid), ("one", Item()), ("other", Item()), ("root", _root) })
        {
            LuaHelper.PushObject(scripts.L, value);
            LuaNativeApi.SetGlobal(scripts.L, name);
        }
        Assert.Equal("2 item_2 1", scripts.Run("""
            list.columns, list.itemCount, list.direction, list.padding = 1, 2, 1, { x = 3, y = 4 }
            list:Resize()
            return #list.children .. ' ' .. list.children[2].Name .. ' ' .. list.direction
            """));
        Assert.Equal("2 1 true", scripts.Run("""
            grid:AddChildList({ one.Transform, other.Transform })
            return grid:GetChildListCount() .. ' ' .. grid:GetIndex(other.Transform) .. ' ' .. tostring(grid:GetChildList()[1] == one.Transform)
            """));
        Assert.Equal("8 4 true 3", scripts.Run("""
            local anchor, snap, cache = root:AddComponent('UIBoundsAnchor'), root:AddComponent('UIResizedSnap'), root:AddComponent('UIGmoCache')
            anchor.container, snap.container, cache.parent, cache.prefab = root, root, root, one
            cache.count = 3
            local view = root:AddComponent('UIModel')
            view.modelSceneObject = other
            return anchor.side .. ' ' .. anchor.boundsPivot .. ' ' .. tostring(view.mModel == other.Transform) .. ' ' .. cache.count
            """));
    }

    private static T Add<T>(GameObject parent) where T : Component
    {
        GameObject added = new(typeof(T).Name) { Layer = parent.Layer };
        added.Transform.SetParent(parent.Transform, keepWorldPlacement: false);
        return added.AddComponent<T>();
    }

    /// <summary>A widget of 100 x 40 that hangs from its upper left corner.</summary>
    private GameObject Item(GameObject? parent = null)
    {
        WKWidget widget = Add<WKWidget>(parent ?? _root);
        (widget.Width, widget.Height, widget.Pivot) = (100, 40, WKPivot.TopLeft);
        return widget.GameObject;
    }

    private UIList MakeList()
    {
        UIList list = Add<UIList>(_root);
        list.template = Item(list.GameObject);
        return list;
    }

    /// <summary>Opens a panel in the middle of a frame.</summary>
    private sealed class Opener : ScriptComponent
    {
        public GameObject? Panel { get; set; }

        public override void OnFrame() => Panel!.SetActive(true);
    }
}
