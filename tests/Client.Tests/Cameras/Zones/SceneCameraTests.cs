/*
 * Tests a trigger place that gives the picture to its own view while the host player stands in it.
 * The constructor puts the host outside, the trigger box at the origin and the hidden view above
 * it, and then makes the host known through StorePlayer. Tests walk in and out by setting the
 * host's position and let RunFrames carry the triggers and blends through. As long as the place
 * has the view, camMain.enable of MainCamera is false and the view object is active.
 */
using Client.Cameras;
using Client.Cameras.Zones;
using Client.Core;
using Engine.Collisions;
using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Tests.Cameras.Zones;

public sealed class SceneCameraTests : IDisposable
{
    private readonly World _world = new();
    private readonly Transform _host = new GameObject("host") { Layer = GameLayers.HostPlayer }.Transform;
    private readonly Camera _camera = new GameObject("camera").AddComponent<Camera>();
    private readonly GameObject _view = new("view");
    private readonly GameObject _place = new("place");
    private readonly SceneCameraController _zone;

    public SceneCameraTests()
    {
        _host.GameObject.AddComponent<CapsuleCollider>();
        // Far outside the box at the origin, so no test begins with the place already entered.
        _host.Position = new(20f, 0f, 0f);
        (MainCamera.Instance.camera, MainCamera.Instance.camMain.target) = (_camera, _host);
        MainCamera.Instance.ForcePosition();

        // Hidden from the start, since the place itself has to switch the view on and off. The
        // view isn't a child of the place, so it doesn't vanish along with it.
        _view.SetActive(false);
        _view.Transform.Position = new(0f, 5f, -9f);
        _place.AddComponent<BoxCollider>().IsTrigger = true;
        _zone = _place.AddComponent<SceneCameraController>();
        (_zone.m_cinemaParent, _zone.m_cinemaList, _zone.m_parent) = (_view, [_view.AddComponent<VirtualCamera>()], _place);
        // Half a second each way, so the 60 frames of 1.2 s used in the tests see both blends
        // through.
        _zone.m_beginDefinition.Time = _zone.m_endDefinition.Time = 0.5f;
        RunFrames(5);
        // Set before the call below, which takes no argument and can learn of the player only from
        // here.
        StorePlayer.player = _host.GameObject;
        StorePlayer.SyncSceneCinema();
    }

    public void Dispose() => _world.Dispose();

    [Theory, InlineData(false), InlineData(true)]
    public void PlaceShowsItsViewWhileThePlayerIsThere(bool isOnlyOnce)
    {
        _zone.m_onceLife = isOnlyOnce;
        _host.Position = Vector3.Zero;
        RunFrames(60);
        Assert.Equal(_view.Transform.Position, _camera.Transform.Position);
        // The view is given no target by the test, so the place has to aim it: at a point 1.2
        // above the host's feet.
        Assert.True(VectorMath.Angle(_camera.Transform.Forward, new Vector3(0f, 1.2f, 0f) - _view.Transform.Position) < 0.5f);

        _host.Position = new(20f, 0f, 0f);
        RunFrames(60);
        Assert.True(Vector3.Distance(MainCamera.Instance.camMain.transform.Position, _camera.Transform.Position) < 0.01f);
        Assert.InRange(Vector3.Distance(_host.Position, _camera.Transform.Position), 5f, 8f);
        // A place meant for one visit removes itself after the player has left; the other stays
        // for the next visit.
        Assert.Equal(isOnlyOnce, !_place.Exists());
    }

    [Fact]
    public void ViewComesBackWhenThePlaceGoes()
    {
        _host.Position = Vector3.Zero;
        RunFrames(5);
        Assert.False(MainCamera.Instance.camMain.enable);
        _place.Destroy();
        // No player walks out here, so the place has to give the view back and hide its view
        // object as it is destroyed.
        RunFrames(2);
        Assert.True(MainCamera.Instance.camMain.enable);
        Assert.False(_view.ActiveSelf);
    }

    [Fact]
    public void ViewComesBackWhenThePlayerGoesForGood()
    {
        _host.Position = Vector3.Zero;
        RunFrames(5);
        // The host is destroyed inside the box instead of leaving it, and the place must not wait
        // for him.
        _host.GameObject.Destroy();
        RunFrames(2);
        Assert.True(MainCamera.Instance.camMain.enable);
        Assert.False(_view.ActiveSelf);
    }

    [Fact]
    public void PlayerWhoLeavesWhileSomebodyIsIntroducedStillSeesHim()
    {
        _host.Position = Vector3.Zero;
        RunFrames(5);
        Transform boss = new GameObject("boss").Transform;
        boss.Position = new(50f, 0f, 0f);
        BossCamMotion flight = boss.GameObject.AddComponent<BossCamMotion>();
        flight.StartMotion(boss.GameObject, Vector3.Zero, 10f, 3f, 8f, 0f, 1f, 0f);
        RunFrames(5);
        _host.Position = new(20f, 0f, 0f);
        // The host leaves 0.1 s into the flight. 0.8 s later the camera must still be near the
        // boss at X = 50: the place may not switch the follow camera on while the flight has the
        // view.
        RunFrames(40);
        Assert.True(Vector3.Distance(new(50f, 0f, 3f), _camera.Transform.Position) < 0.5f, $"{_camera.Transform.Position}");
        RunFrames(40);
        Assert.Equal((false, true), (flight.Exists(), MainCamera.Instance.camMain.enable));
    }

    [Fact]
    public void PlaceThatComesWhileAnotherHasTheViewLooksAtThePlayerAndLeavesTheUsualBlendAlone()
    {
        // The test adds no brain to the camera; one has to be there by the end of the constructor.
        CameraBrain brain = _camera.GetComponent<CameraBrain>()!;
        BlendDefinition usual = brain.m_DefaultBlend;
        _host.Position = Vector3.Zero;
        RunFrames(5);
        Assert.Same(_zone.m_beginDefinition, brain.m_DefaultBlend);

        VirtualCamera view = new GameObject("second view").AddComponent<VirtualCamera>();
        // Appears around a host who already stands at the origin, while the first place has the
        // view and its blend is set in the brain.
        SceneCameraController second = new GameObject("second place").AddComponent<SceneCameraController>();
        second.GameObject.AddComponent<BoxCollider>().IsTrigger = true;
        (second.m_cinemaParent, second.m_cinemaList) = (view.GameObject, [view]);
        RunFrames(5);
        Assert.Equal((_host, _host), (view.Follow, view.LookAt));

        _host.Position = new(20f, 0f, 0f);
        RunFrames(200);
        // The second place came when the first one's blend was in use. If it took that for the
        // usual one and put it back on leaving, the brain would keep it for good.
        Assert.Same(usual, brain.m_DefaultBlend);
    }

    /// <summary>
    /// The world runs first, so a trigger entered or left in a frame is known before MainCamera
    /// ticks.
    /// </summary>
    private void RunFrames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            _world.RunFrame(0.02f);
            MainCamera.Instance.Tick(0.02f);
        }
    }
}
