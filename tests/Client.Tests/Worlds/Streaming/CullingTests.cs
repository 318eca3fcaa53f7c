using Client.Worlds.Streaming;
using Engine.Rendering.Renderers;

namespace Client.Tests.Worlds.Streaming;

/// <summary>Two areas that overlap, and one aside; a thing in each, one in both, and one in none.</summary>
public sealed class CullingTests : IDisposable
{
    private const CullingOptions_Auto Show = CullingOptions_Auto.Show, Hide = CullingOptions_Auto.AlwaysHide;

    private readonly World _world = new();
    private readonly GameObject _scenery = new("CullingObjects");
    private readonly List<MeshRenderer> _things = [];
    private readonly CullingArea_Auto _west = Area(0f), _east = Area(6f), _far = Area(50f);

    public CullingTests()
    {
        foreach (float x in new[] { 0f, 3f, 6f, 50f, 99f })
        {
            GameObject thing = new("thing");
            thing.Transform.Parent = _scenery.Transform;
            thing.Transform.Position = new(x, 0f, 0f);
            _things.Add(thing.AddComponent<MeshRenderer>());
        }
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void GroupsAreSeenAsTheAreasAroundTheCameraSay()
    {
        List(_west, (_west, Show), (_far, Show));
        List(_east, (_east, Show), (_far, Hide));
        CullingCamera_Auto camera = Camera();
        Assert.Equal([2, 2, 1], new[] { _west, _east, _far }.Select(area => area.GetObjectCount()));
        AssertSeen("12345", 200f); // outside before the first area
        AssertSeen("1245", 0f); // what is in two groups is seen when one of them is
        AssertSeen("1235", 3f); // in both areas
        AssertSeen("5", 50f); // an area that lists nothing
        AssertSeen("5", 200f);
        AssertSeen("1245", 0f);
        camera.outsideAllAreas = CullingCameraOption_OutsideAllAreas_Auto.ShowAllGroups;
        AssertSeen("12345", 200f);
        camera.disableCullingForTest = true;
        AssertSeen("12345", 0f);

        void AssertSeen(string expected, float x)
        {
            camera.Transform.Position = new(x, 0f, 0f);
            RunFrames();
            Assert.Equal(expected, string.Concat(_things.Select((thing, i) => thing.Enabled ? $"{i + 1}" : "")));
        }
    }

    [Fact]
    public void CameraThatIsSwitchedOffHalfWayBeginsAnew()
    {
        _scenery.SetActive(false); // nothing can be chosen, so the camera waits for the areas
        CullingCamera_Auto camera = Camera();
        List(_west, (_west, Show));
        camera.Transform.Position = new(1f, 0f, 0f);
        _world.RunFrame(0.1f);
        camera.GameObject.SetActive(false);
        _scenery.SetActive(true);
        foreach (CullingArea_Auto area in new[] { _west, _east, _far })
            area.SetupVars(force: false);
        camera.GameObject.SetActive(true);
        RunFrames();
        Assert.Equal([true, true, false, false, true], _things.Select(thing => thing.Enabled));
    }

    [Fact]
    public void AreasChooseWithoutTheirRotationButHoldTheCameraWithIt()
    {
        _west.Transform.Rotation = Rotations.AngleAxis(45f, Axis.Up);
        List(_west, (_west, Show));
        CullingCamera_Auto camera = Camera();
        Assert.Equal(2, _west.GetObjectCount());
        camera.Transform.Position = new(-3.8f, 0f, 3.8f); // in the box only if it weren't turned
        RunFrames();
        Assert.All(_things, thing => Assert.True(thing.Enabled));
        camera.Transform.Position = new(-5f, 0f, 0f); // in a corner of the turned box
        RunFrames();
        Assert.False(_things[3].Enabled);
    }

    private static CullingArea_Auto Area(float x)
    {
        GameObject area = new("area");
        area.Transform.Position = new(x, 0f, 0f);
        area.Transform.LocalScale = new(8f, 8f, 8f);
        return area.AddComponent<CullingArea_Auto>();
    }

    private static void List(CullingArea_Auto area, params (CullingArea_Auto Area, CullingOptions_Auto Option)[] entries)
        => area.areaList = [.. entries.Select(entry => new CullingAreaSettings_Auto { script = entry.Area, cullingOptions = entry.Option })];

    private CullingCamera_Auto Camera()
    {
        CullingCamera_Auto camera = new GameObject("camera").AddComponent<CullingCamera_Auto>();
        RunFrames();
        return camera;
    }

    private void RunFrames()
    {
        for (int i = 0; i < 15; i++)
            _world.RunFrame(0.1f);
    }
}
