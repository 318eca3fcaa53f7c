using Client.Core;
using Client.Tests.Worlds.Ground;
using Client.Worlds.Ground;
using Engine.Collisions;
using Engine.Rendering.Renderers;
using Tools.Maps;

namespace Client.Tests.Tools;

public sealed class MapToolsTests : IClassFixture<WalkableMap>, IDisposable
{
    private readonly World _world = new();
    private readonly NavSample _sample;

    public MapToolsTests(WalkableMap map)
    {
        map.Open();
        GameObject ground = new("ground") { Layer = GameLayers.Terrain, Tag = "NotDynLoad" };
        ground.Transform.Position = new(10f, 0f, 6f);
        ground.AddComponent<BoxCollider>().Size = new(20f, 2f, 12f);
        _sample = new GameObject("sample").AddComponent<NavSample>();
        _sample.MapAcc = 1f;
        _world.RunFrame(0.1f);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void GroundIsDrawnAsItIsNow()
    {
        int whole = CountCorners();
        Assert.Equal(NavNative.GetVertexBufferSize() / 3, whole);
        Assert.Equal(10f, _sample._Bounds.Center.X, 0.3f);
        _sample.AddBoxoBstacle(new(5f, 1f, 5f), new(2f, 4f, 2f));
        _world.RunFrame(0.1f);
        Assert.False(NavNative.IsValidPoint(5f, 1f, 5f));
        Assert.NotEqual(whole, CountCorners());
        _sample.RemoveBoxoBstacle(new(4f, -1f, 4f), new(5f, 1f, 5f));
        _world.RunFrame(0.1f);
        Assert.True(NavNative.IsValidPoint(5f, 1f, 5f));
        NavNative.MapLoadBin(""); // without a map there is nothing to draw
        _world.RunFrame(0.1f);
        Assert.Equal(default, _sample._Bounds);

        static int CountCorners() => GameObject.Find("Dbg Render Mesh")!.GetComponent<MeshFilter>()!.SharedMesh!.VertexCount;
    }

    [Fact]
    public void RobotWalksFromPointToPoint()
    {
        _sample.StartRobot();
        Assert.InRange(_sample.roadPoints.Count, 200, 240);
        RobotMove robot = new GameObject("robot").AddComponent<RobotMove>();
        robot.Transform.Position = new(2f, 1f, 2f);
        _world.RunFrame(0.1f); // nowhere to go yet
        Assert.Empty(robot.pathlist);
        robot.PathMap = [new(10f, 1f, 4f), new(19f, 1f, 2f), new(19f, 1f, 2f)]; // the first one is in a wall
        HashSet<int> columns = [];
        for (int i = 0; i < 400; i++)
        {
            _world.RunFrame(0.1f);
            columns.Add((int)robot.Transform.Position.X);
        }
        Assert.True(robot.atpoint);
        Assert.Equal(Enumerable.Range(2, 18), columns.Order());
        Assert.Empty(robot.ErrorPoint);
    }
}
