/*
 * Moves a host along X at a steady pace and measures what MainCamera does with a real camera
 * object. The constructor hands both to MainCamera.Instance, sets up the follow mode as a side
 * view and places the camera. The tests then advance through Run, which moves the host, runs a
 * world frame and ticks MainCamera, and they compare positions or angles between steps. Several
 * run at 20 and at 60 frames a second with the same limits, so the movement may not depend on the
 * frame rate.
 */
using Client.Cameras;
using Client.Cameras.Modes;
using Client.Cameras.Shakes;
using Engine.Collisions;
using Engine.Rendering.Views;

namespace Client.Tests.Cameras;

/// <summary>Runs through a street and watches how the camera moves.</summary>
public sealed class PlayersViewTests : IDisposable
{
    private const float Pace = 4.6f;

    private readonly World _world = new();
    private readonly MainCamera _main;
    private readonly Transform _camera, _host;

    public PlayersViewTests()
    {
        _camera = new GameObject("camera").Transform;
        _host = new GameObject("host").Transform;
        _main = MainCamera.Instance;
        _main.camera = _camera.GameObject.AddComponent<Camera>();
        MainCameraController follow = _main.camMain;
        follow.target = _host;
        follow.targetYaw = 270f; // from the side
        follow.targetPitch = 12f;
        // Off, so that the side view stays; the tests about turning switch it on themselves.
        follow.autoRotate = false;
        // The houses are made without a layer of their own, and this value has to let the camera's
        // rays hit them.
        follow.raycastLayer = 1;
        // Comes last, as it places the camera from the target and angles set above.
        _main.ForcePosition();
    }

    public void Dispose() => _world.Dispose();

    [Theory, InlineData(20), InlineData(60)]
    public void HousesMoveTheCameraGentlyAndDontHideThePlayer(int framesPerSecond)
    {
        // The high houses cover X from 6 to 10 and from 18 to 26. Eight seconds at 4.6 lead to X =
        // 36.8, so the run passes both and leaves time to move out again. The low one lies along
        // the whole way, from -20 to 60.
        AddHouse(8f, 4f);
        AddHouse(22f, 8f);
        AddHouse(20f, 80f, height: 1.6f); // low enough to be seen over: the camera doesn't stay before it
        float seconds = 1f / framesPerSecond, nearest = float.MaxValue;
        Vector3 position = _camera.Position, velocity = Vector3.Zero;
        for (int i = 0; i < 8 * framesPerSecond; i++)
        {
            Run(seconds);
            Vector3 next = (_camera.Position - position) / seconds;
            // Limits the change of velocity from one frame to the next. The velocity before the
            // first frame counts as zero, so the start from rest has to stay below the limit as
            // well.
            Assert.True(Vector3.Distance(velocity, next) < 10f, $"a jerk at {_host.Position.X} m, from {velocity} to {next}");
            (position, velocity) = (_camera.Position, next);
            nearest = MathF.Min(nearest, _main.camMain.distance);
            // Starts at the camera's X instead of the runner's, because the camera trails behind
            // him; the ray thus goes straight across the street.
            Vector3 pivot = _host.Position with { X = position.X, Y = 1.5f };
            // A hit within 1 of the camera isn't counted as hiding the player, which leaves the
            // camera time to move in at the edge of a house.
            bool isHidden = Physics.RayCast(pivot, position - pivot, out RayHit hit, Vector3.Distance(position, pivot)) && Vector3.Distance(hit.Point, position) > 1f;
            Assert.False(isHidden, $"a house is before the player at {_host.Position.X} m");
        }
        // The houses are 3 deep around Z = -4, so their near side is at -2.5: the camera has to
        // come closer than about that to see past them. The next check wants it back near its full
        // distance of 6.
        Assert.InRange(nearest, 2f, 3f);
        Assert.InRange(_main.camMain.distance, 5.5f, 6f);
    }

    [Fact]
    public void RunnerStandsStillInThePictureWhateverTheFramesTake()
    {
        // Four seconds, so that the camera's lag has settled before it is measured.
        for (int i = 0; i < 200; i++)
            Run(0.02f);
        float ahead = _host.Position.X - _camera.Position.X;
        for (int i = 0; i < 50; i++)
        {
            // Mixes short, usual and very long frames. The first condition wins: frame 5 takes
            // 0.25 s, but frame 15 takes 0.012 s.
            Run(i % 3 == 0 ? 0.012f : i % 5 == 0 ? 0.25f : 0.045f);
            Assert.Equal(ahead, _host.Position.X - _camera.Position.X, 0.005f);
        }
    }

    [Theory, InlineData(20), InlineData(60)]
    public void TurnsBehindTheRunnerSlowlyAndAtOnePace(int framesPerSecond)
    {
        _host.Rotation = Rotations.Look(Axis.Right);
        _main.camMain.autoRotate = true;
        float before = _main.camMain.yawDegree, pace = 0f;
        for (int i = 0; i < 2 * framesPerSecond; i++)
        {
            float yaw = _main.camMain.yawDegree;
            Run(1f / framesPerSecond);
            float next = (_main.camMain.yawDegree - yaw) * framesPerSecond;
            // Yaw falls as the camera swings behind a runner who faces along X, so the rate is
            // negative; 0.1 allows for rounding.
            Assert.InRange(next, -50f, 0.1f);
            // The pace begins at 0, so this also asks for a gradual start, not only for an even
            // turn.
            Assert.InRange(next - pace, -8f, 8f);
            pace = next;
        }
        // Over two seconds that is about 23 to 25 degrees a second, the same for both frame rates.
        Assert.InRange(before - _main.camMain.yawDegree, 46f, 50f);
    }

    [Fact]
    public void AnotherSideIsShownAlsoToARunner()
    {
        _main.camMain.autoRotate = true;
        _host.Rotation = Rotations.Look(Axis.Right);
        Run(0.02f);
        _main.camMain.targetYaw += 60f;
        float before = _main.camMain.yawDegree;
        for (int i = 0; i < 20; i++)
            Run(0.02f);
        // The automatic turn lowers the yaw while the new side raises it by 60. After 0.4 s at
        // least 45 of these must show, so the change asked for has to win.
        Assert.InRange(_main.camMain.yawDegree - before, 45f, 60f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void QuakesOfScriptsShakeTheViewWhileThePlayerRunsOn(bool isOnCamera)
    {
        for (int i = 0; i < 200; i++)
            Run(0.02f);
        Quaternion calm = _camera.Rotation;
        float ahead = _host.Position.X - _camera.Position.X;
        // The quake may sit on the camera itself or on an object that nothing else moves;
        // MainCamera has to show its turn in both cases.
        VXCameraQuake quake = _main.cameraQuake = (isOnCamera ? _camera.GameObject : new GameObject("jolts")).AddComponent<VXCameraQuake>();
        quake.Play(0f, 1f, 0f, 2f, 1f, 1f, 1f);
        float most = 0f;
        // 45 frames are 0.9 s, within the quake's one second. The ten frames further down go past
        // its end, after which the view must be calm again.
        for (int i = 0; i < 45; i++)
        {
            Run(0.02f);
            most = MathF.Max(most, Rotations.Angle(calm, _camera.Rotation));
            Assert.Equal(0f, Rotations.Angle(calm * quake.Turn, _camera.Rotation), 0.5f); // which may stray far by chance
            Assert.Equal(ahead, _host.Position.X - _camera.Position.X, 0.005f);
        }
        // Without this a quake that does nothing would pass the comparison with its own Turn.
        Assert.True(most > 1f);
        for (int i = 0; i < 10; i++)
            Run(0.02f);
        Assert.Equal(0f, Rotations.Angle(calm, _camera.Rotation), 0.1f);
    }

    [Fact]
    public void AnotherModeTakesOverWithoutAStop()
    {
        for (int i = 0; i < 200; i++)
            Run(0.02f);
        _main.aimTargetCam.target = _host;
        _main.camMode = CameraMode.AimTarget;
        for (int i = 0; i < 100; i++)
        {
            float before = _camera.Position.X;
            Run(0.02f);
            // The camera must neither stop nor jump at the switch: its speed stays between 3.68
            // and 7.36. The upper limit is wider, as it may have to catch up while it changes
            // over.
            Assert.InRange((_camera.Position.X - before) / 0.02f, Pace * 0.8f, Pace * 1.6f);
        }
        Assert.Equal(6f * 0.8f, Vector3.Distance(_host.Position, _camera.Position), 0.05f);
    }

    [Fact]
    public void PlacingTheCameraLeavesNothingOfTheWayThere()
    {
        _main.aimTargetCam.target = _host;
        _main.camMode = CameraMode.AimTarget;
        Run(0.02f);
        // Going to the aim view and back within two frames leaves a change of mode under way when
        // the host is moved.
        _main.camMode = CameraMode.Follow;
        Run(0.02f);
        _host.Position += new Vector3(160f, 0f, 0f);
        // The host has just jumped 160 away. If anything of the old position or of the change of
        // mode were left, the camera would be seen outside the 4 to 8 allowed in the next 0.4 s.
        _main.ForcePosition();
        for (int i = 0; i < 20; i++)
        {
            Run(0.02f);
            Assert.InRange(Vector3.Distance(_host.Position, _camera.Position), 4f, 8f);
        }
    }

    /// <summary>
    /// The order matters: the host moves first and components such as the quake run in the world's
    /// frame, so MainCamera works with this step's values. Ticking it earlier would add a frame of
    /// lag to the distances measured.
    /// </summary>
    private void Run(float seconds)
    {
        _host.Position += new Vector3(Pace * seconds, 0f, 0f);
        _world.RunFrame(seconds);
        _main.Tick(seconds);
    }

    private static void AddHouse(float x, float width, float height = 5f)
    {
        GameObject house = new("house");
        // Half the height puts the foot of the house at Y = 0. At Z = -4 it stands between the
        // runner at Z = 0 and the camera.
        house.Transform.Position = new(x, height / 2f, -4f);
        house.AddComponent<BoxCollider>().Size = new(width, height, 3f);
    }
}
