using Client.Core;
using Client.Tests.UI;
using Client.Tests.Worlds.Ground;
using Client.Worlds;
using Engine.Collisions;
using Engine.Input;
using Engine.UI;

namespace Client.Tests.Worlds;

public sealed class UIMapTouchCtlTests : IDisposable
{
    private const string Map = """
        { "name": "map", "components": [{ "type": "RectTransform", "Pivot": [0, 0], "SizeDelta": [1000, 600] }, { "type": "UIMapTouchCtl", "scaleDefault": 1.5 }] }
        """;

    private readonly ScriptedPanel _panel = new();
    private readonly UIMapTouchCtl _map;

    public UIMapTouchCtlTests()
    {
        _map = _panel.Show(Map).GetComponent<UIMapTouchCtl>()!;
        _panel.Scripts.Run("map = map:GetComponent('UIMapTouchCtl')");
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void OneFingerMovesTheMapWithinItsFrame()
    {
        _panel.Press(0f, 0f);
        _panel.MoveTo(100f, 50f);
        Assert.Equal((new Vector2(100f, 50f), new Vector2(-150f, -100f)), (_map._MoveOffset, _map.m_rectTrans!.AnchoredPosition));
        _panel.MoveTo(600f, -300f);
        Assert.Equal(new Vector2(250f, -150f), _map._MoveOffset);
        _panel.Release();
        _panel.Scripts.Run("map:UpdateRect(0.1, _Vector2Ctor_(0, 0))");
        Assert.Equal((0.75f, Vector2.Zero), (_map._CurrScale, _map._MoveOffset));
        _panel.Press(0f, 0f);
        _panel.MoveTo(100f, 50f);
        Assert.Equal(Vector2.Zero, _map._MoveOffset);
    }

    [Fact]
    public void TwoFingersZoom()
    {
        _panel.Scripts.Run("map:UpdateRect(1, _Vector2Ctor_(0, 0))");
        _panel.Feed(InputEvent.TouchBegan(1, new(600f, 300f)));
        _panel.Feed(InputEvent.TouchBegan(2, new(700f, 300f)));
        Assert.Equal(1f, _map._CurrScale);
        _panel.Feed(InputEvent.TouchMoved(2, new(750f, 300f)));
        Assert.Equal(1.5f, _map._CurrScale);
        _panel.Feed(InputEvent.TouchMoved(2, new(1200f, 300f)));
        Assert.Equal(2f, _map._CurrScale);
        _panel.Feed(InputEvent.TouchMoved(1, new(500f, 300f)));
        _panel.Feed(InputEvent.TouchEnded(2));
        _panel.Feed(InputEvent.TouchMoved(1, new(510f, 300f)));
        Assert.Equal((2f, new Vector2(10f, 0f)), (_map._CurrScale, _map._MoveOffset));
        _panel.Feed(InputEvent.TouchEnded(1));
    }

    [Fact]
    public void MapStaysWhereItIsWhenFingersComeAndGo()
    {
        _panel.Feed(InputEvent.TouchBegan(1, new(600f, 300f)));
        _panel.Feed(InputEvent.TouchMoved(1, new(610f, 300f)));
        _panel.Feed(InputEvent.TouchBegan(2, new(700f, 300f)));
        _panel.Feed(InputEvent.TouchMoved(1, new(600f, 300f)));
        _panel.Feed(InputEvent.TouchMoved(1, new(610f, 300f)));
        _map.GameObject.SetActive(false); // one finger goes and another comes while nobody sees it
        _panel.Feed(InputEvent.TouchEnded(2));
        _panel.Feed(InputEvent.TouchBegan(3, new(1200f, 300f)));
        _map.GameObject.SetActive(true);
        float scale = _map._CurrScale;
        _panel.Feed(InputEvent.TouchMoved(3, new(1201f, 300f)));
        Assert.Equal(scale, _map._CurrScale, 0.01f);
        _panel.Feed(InputEvent.TouchEnded(1));
        Vector2 offset = _map._MoveOffset;
        _panel.Feed(InputEvent.TouchMoved(3, new(1200f, 300f)));
        Assert.Equal(offset.X - 1f, _map._MoveOffset.X, 0.01f);
    }

    [Theory]
    [InlineData("map:GetChangeScale(1, 100, 150)", "1.5")]
    [InlineData("map:GetChangeScale(1.2, 0, 150)", "1.2")]
    [InlineData("map:GetMaxMoveOffset(1.5).x", "250")]
    [InlineData("map:SetOffsetCenter(_Vector2Ctor_(500, 300), 2).x", "0")]
    [InlineData("map:SetOffsetCenter(_Vector2Ctor_(600, 300), 2).x", "-200")]
    public void ScriptsWorkOutPlaces(string call, string result)
        => Assert.Equal(result, _panel.Scripts.Run($"return ('%.4g'):format({call})"));

    [Fact]
    public void NearestPointStandsAtTheWallInTheWay()
    {
        using WalkableMap ground = new();
        using World world = new(); // surveying the map took its own
        ground.Open();
        BoxCollider floor = new GameObject("floor") { Layer = GameLayers.Terrain }.AddComponent<BoxCollider>();
        (floor.Size, floor.Center) = (new(20f, 2f, 12f), new(10f, 0f, 6f));
        UIMapTouchCtl map = new GameObject("map", typeof(RectTransform)).AddComponent<UIMapTouchCtl>();
        world.RunFrame(0.02f);
        Vector3 start = new(5f, 1f, 4f), behindTheWall = new(12f, 1f, 4f), outside = new(-50f, 1f, 4f);
        foreach (Action<Vector3> query in (Action<Vector3>[])[from => map.QueryNearPos(from, behindTheWall), from => map.QueryNearPosWithTest(from, behindTheWall, 2f)])
        {
            map._posX = 0f;
            query(start);
            Assert.Equal(1, map._bFind);
            Assert.InRange(map._posX, 9f, 10f);
            query(behindTheWall);
            Assert.Equal(0, map._bFind); // there is no way from a point to itself
            query(outside);
            Assert.Equal(0, map._bFind);
        }
        map.QueryNearPosWithTest(start with { Y = 1.2f }, behindTheWall, distance: 0f);
        Assert.Equal(0, map._bFind);
    }
}
