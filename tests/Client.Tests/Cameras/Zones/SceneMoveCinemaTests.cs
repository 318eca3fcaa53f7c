/*
 * Tests a camera flight in which a cart carries a virtual camera along a track. The constructor
 * builds it switched off, so that a test starts it with SetActive once the fields are set, and Run
 * then lets time pass. The real camera begins at the origin and the track lies at a height of 50,
 * which makes its position tell who moves it. The tests also check that the brain gets back the
 * blend it had before, however the flight ends.
 */
using Client.Cameras;
using Client.Cameras.Zones;
using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Tests.Cameras.Zones;

public sealed class SceneMoveCinemaTests : IDisposable
{
    private readonly World _world = new();
    private readonly Camera _camera = new GameObject("camera").AddComponent<Camera>();
    private readonly CameraBrain _brain;
    private readonly BlendDefinition _usual;
    private readonly GameObject _flight = new("flight");
    private readonly SceneMoveCinema _cinema;

    public SceneMoveCinemaTests()
    {
        MainCamera.Instance.camera = _camera;
        // Leaves the camera to the brain alone; otherwise MainCamera could move it and hide what
        // the flight does.
        MainCamera.Instance.enabled = false;
        _brain = _camera.GameObject.AddComponent<CameraBrain>();
        _usual = _brain.m_DefaultBlend;
        _flight.SetActive(false);
        DollyTrack track = Add("track").AddComponent<DollyTrack>();
        // Three points at X = 0, 5 and 10 make a straight track 10 long.
        for (int x = 0; x <= 10; x += 5)
        {
            Transform point = new GameObject("point").Transform;
            point.SetParent(track.Transform);
            point.Position = new(x, 50f, 0f);
        }
        DollyCart cart = Add("cart").AddComponent<DollyCart>();
        cart.Track = track;
        cart.GameObject.AddComponent<VirtualCamera>();
        _cinema = _flight.AddComponent<SceneMoveCinema>();
        (_cinema.m_parent, _cinema.m_virtualCamera, _cinema.m_dollyCart) = (_flight, cart.GameObject, cart);
        (_cinema.m_beginDelay, _cinema.m_speed, _cinema.m_targetPos) = (0.5f, 10f, 99f); // further than the track goes
        _cinema.m_beginDefinition.Time = _cinema.m_afterDefinition.Time = 0.2f;
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void CameraFliesOnceAndComesBack()
    {
        _flight.SetActive(true);
        // Past the blend of 0.2 s but before the delay of 0.5 s is over, so the camera is at the
        // start of the track.
        Run(0.45f);
        Assert.Equal(new(0f, 50f, 0f), _camera.Transform.Position);
        Run(0.6f);
        // At 1.05 s the cart has moved for 0.55 s at speed 10, which is about 5.5.
        Assert.InRange(_camera.Transform.Position.X, 4f, 6f);
        Run(1f);
        // At 2.05 s the speed alone would give 15.5, but the cart stops where the track ends.
        Assert.Equal(new(10f, 50f, 0f), _camera.Transform.Position);
        Run(1.1f);
        Assert.Equal(Vector3.Zero, _camera.Transform.Position);
        Assert.False(_flight.Exists());
        Assert.Same(_usual, _brain.m_DefaultBlend);
    }

    [Fact]
    public void CameraMayStayThere()
    {
        _cinema.m_allLive = true;
        _flight.SetActive(true);
        Run(5f);
        Assert.Equal(new(10f, 50f, 0f), _camera.Transform.Position);
        // The camera stays at the end of the track, yet the usual blend has to be back for
        // whatever comes next.
        Assert.Same(_usual, _brain.m_DefaultBlend);
    }

    [Fact]
    public void FlightThatIsCutShortLeavesTheCameraAsItWas()
    {
        _flight.SetActive(true);
        Run(1f);
        // Makes sure that the flight's own blend is in use; without it the check after Destroy
        // could pass for a flight that never began.
        Assert.NotSame(_usual, _brain.m_DefaultBlend);
        _flight.Destroy();
        Run(3f);
        Assert.Same(_usual, _brain.m_DefaultBlend);
        Assert.Equal(Vector3.Zero, _camera.Transform.Position);
    }

    [Fact]
    public void FlightThatIsSwitchedOffIsOver()
    {
        _flight.SetActive(true);
        Run(1f);
        _cinema.Enabled = false;
        Run(5f);
        Assert.Same(_usual, _brain.m_DefaultBlend);
        // Five seconds are more than a full flight takes. Switched off, it must not reach the end,
        // where it would destroy its object.
        Assert.True(_flight.Exists());
    }

    private GameObject Add(string name)
    {
        GameObject added = new(name);
        added.Transform.SetParent(_flight.Transform);
        return added;
    }

    private void Run(float seconds)
    {
        // The 0.01 keeps rounding in the sum from adding a frame: one second gives 20 frames of
        // 0.05 s, not 21.
        for (float time = 0f; time < seconds - 0.01f; time += 0.05f)
            _world.RunFrame(0.05f);
    }
}
