/*
 * Tests four camera modes: the view from above, the boss view, the aim view and the flight to a
 * boss. The first three are plain objects here: a test sets their fields and then calls OnLateTick
 * or ForcePosition itself. The flight is a component, so it is begun with StartMotion and then
 * moved on by World.RunFrame. Where the view changes hands, the enable flag of
 * MainCamera.Instance.camMain shows it: false while a flight has the view, true when the follow
 * camera has it back.
 */
using Client.Cameras;
using Client.Cameras.Modes;
using Client.Core;
using Client.Lua;
using Client.Tests.Lua;
using Engine.Collisions;

namespace Client.Tests.Cameras.Modes;

public sealed class OtherModesTests : IDisposable
{
    /// <summary>
    /// Field initializers run in the order they are written, so the world is there before the two
    /// objects are made. Keep it first.
    /// </summary>
    private readonly World _world = new();
    private readonly Transform _player = new GameObject("player").Transform;
    private readonly Transform _other = new GameObject("other").Transform;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The last number is the highest X allowed after ten ticks. For the inward rows it is 0.1
    /// below the start, which only proves that the camera moved: 29.9 is still far outside the
    /// area, which ends at 10.
    /// </summary>
    [Theory]
    [InlineData(8f, 20f, 10f)] // out: stops at the edge
    [InlineData(8f, -20f, 7.9f)] // in: free
    [InlineData(30f, -20f, 29.9f)] // from outside back in: free
    [InlineData(30f, 20f, 10f)]
    public void ViewFromAboveKeepsToItsArea(float from, float speed, float most)
    {
        MainCameraThirdView view = new() { enable = true };
        // The larger X and Z come first, so the limits of 0 to 10 hold only if SetArea puts the
        // corners in order itself.
        view.SetArea(new(10f, 0f, 20f), new(0f, 5f, -20f)); // the wrong way round
        view.transform.Position = new(from, 30f, 0f);
        view.transform.EulerAngles = new(45f, 0f, 0f);
        _world.RunFrame(0.05f);
        for (int i = 0; i < 10; i++)
        {
            // The sign is turned round because a negative xSpeed moves this camera towards larger
            // X. It is set before each tick, so the test doesn't rely on the speed lasting.
            view.xSpeed = -speed;
            view.OnLateTick(0.05f, Vector3.Zero);
        }
        Assert.InRange(view.transform.Position.X, 0f, most);
        // True must come out for the inward rows alone. Going out from 8 ends at 10, which isn't
        // below 8; going out from 30 ends below 30 but exactly on the edge. The inward row from 30
        // thereby also shows that the camera isn't pulled to the edge at once.
        Assert.Equal(speed < 0f, view.transform.Position.X < from && view.transform.Position.X != 10f);
    }

    [Theory, InlineData(-50f), InlineData(150f)]
    public void ViewFromAboveKeepsItsHeightOverTheGround(float from)
    {
        GameObject hill = new("hill") { Layer = GameLayers.Terrain };
        // The box is 24 high around the origin, so its top is at 12, and a camHeight of 9 gives
        // 21. The rows begin below the hill and far above it.
        hill.AddComponent<BoxCollider>().Size = new(20f, 24f, 20f);
        MainCameraThirdView view = new() { enable = true, camHeight = 9f };
        view.transform.Position = new(0f, from, 0f);
        _world.RunFrame(0.05f);
        view.OnLateTick(0.05f, Vector3.Zero);
        Assert.Equal(12f + 9f, view.transform.Position.Y, 0.01f);
    }

    [Fact]
    public void ViewFromAboveTurnsOnlyWhileTimePasses()
    {
        MainCameraThirdView view = new() { enable = true };
        view.OnSetTouchDeltaX(1f);
        // The touch is set once, yet two ticks in a row must give different rotations, so the turn
        // goes on until something changes it. With zero seconds the same two calls must agree.
        Assert.NotEqual(Turn(0.05f), Turn(0.05f));
        Assert.Equal(Turn(0f), Turn(0f));

        Quaternion Turn(float seconds)
        {
            _world.RunFrame(seconds);
            view.OnLateTick(seconds, Vector3.Zero);
            return view.transform.Rotation;
        }
    }

    [Fact]
    public void PlayerStandsBetweenTheCameraAndTheBoss()
    {
        _player.Position = new(5f, 0f, 5f);
        _other.Position = new(5f, 3f, 25f);
        BossCameraController view = new() { player = _player, target = _other, cam2playerDistance = 3f };
        view.ForcePosition();
        // The boss is straight ahead in Z, so 3 behind the player is Z = 5 - 3 = 2. The height of
        // 2 isn't set here and rests on the controller's defaults.
        Assert.True(Vector3.Distance(new(5f, 2f, 2f), view.transform.Position) < 0.001f);
        Assert.True(VectorMath.Angle(view.transform.Forward, _other.Position - view.transform.Position) < 0.1f);
    }

    [Fact]
    public void EachBossIsGoneOnce()
    {
        using ScriptHost scripts = new();
        scripts.Run("gone = 0 function count() gone = gone + 1 end");
        BossCameraController view = new() { player = _player, target = _other };
        // Pushes the function on the Lua stack, from where FromArgument takes it at index -1, the
        // top.
        LuaNativeApi.lua_getfield(scripts.L, LuaPseudoIndex.Globals, "count");
        view.RegisterOnTargetDestroy(LuaFunctionRef.FromArgument(scripts.L, -1));
        // A tick with the boss alive comes first: if it counted too, the total at the end would be
        // more than 1.
        view.OnLateTick(0.1f, Vector3.Zero);
        _other.GameObject.DestroyNow();
        view.OnLateTick(0.1f, Vector3.Zero);
        view.target = null; // the script tidies up
        view.OnLateTick(0.1f, Vector3.Zero);
        Assert.Equal("1", scripts.Run("return gone"));
    }

    [Fact]
    public void AimKeepsTheSideAndComesNearer()
    {
        MainCameraController follow = MainCamera.Instance.camMain;
        (follow.target, follow.targetYaw, follow.fov) = (_player, 200f, 50f);
        follow.ForcePosition();
        AimTargetCam aim = new() { target = _other };
        aim.OnLateTick(0.02f, Vector3.Zero);
        // Yaw and field of view were given to the follow camera alone, so the aim view can only
        // have them from there.
        Assert.Equal((follow.transform.Rotation, 50f), (aim.transform.Rotation, aim.fov));
        // 4.8 is 0.8 of 6, the distance of the follow camera.
        Assert.Equal(4.8f, Vector3.Distance(aim.transform.Position, _other.Position), 0.001f);
    }

    [Fact]
    public void FlightToSomebodyGivesTheViewBackHoweverItEnds()
    {
        MainCameraController follow = MainCamera.Instance.camMain;
        for (int i = 0; i < 3; i++)
        {
            GameObject scene = new("scene");
            scene.AddComponent<BossCamMotion>().StartMotion(_other.GameObject, Vector3.Zero, 10f, 3f, 8f, 0.1f, 0.1f, 0f);
            Assert.False(follow.enable);
            // The first round runs 1.2 s, long enough for the flight to end by itself. The others
            // are stopped after 0.1 s, by destroying the object and by switching it off.
            for (int frame = 0; frame < (i == 0 ? 60 : 5); frame++)
                _world.RunFrame(0.02f);
            if (i == 2)
                scene.SetActive(false);
            else
                scene.Destroy();
            _world.RunFrame(0.02f);
            Assert.True(follow.enable);
        }
    }

    [Fact]
    public void NewFlightToSomebodyKeepsTheViewWhenTheOneBeforeEnds()
    {
        GameObject scene = new("scene");
        BossCamMotion first = scene.AddComponent<BossCamMotion>(), second = scene.AddComponent<BossCamMotion>();
        foreach (BossCamMotion flight in new[] { first, second })
            flight.StartMotion(_other.GameObject, Vector3.Zero, 10f, 3f, 8f, 0.1f, 0.1f, 0f);
        _world.RunFrame(0.02f);
        // The second start removes the first flight within a frame. The follow camera must stay
        // off meanwhile, or the end of the first would take the view from the second.
        Assert.Equal((false, true, false), (first.Exists(), second.Exists(), MainCamera.Instance.camMain.enable));
        for (int frame = 0; frame < 60; frame++)
            _world.RunFrame(0.02f);
        Assert.True(MainCamera.Instance.camMain.enable);
    }

    [Fact]
    public void FlightToNobodyLeavesTheViewToThePlayer()
    {
        BossCamMotion flight = new GameObject("scene").AddComponent<BossCamMotion>();
        // The failed start must not leave the follow camera switched off, as no flight would be
        // there to switch it on again.
        Assert.Throws<NullReferenceException>(() => flight.StartMotion(null!, Vector3.Zero, 10f, 3f, 8f, 0.1f, 0.1f, 0f));
        Assert.True(MainCamera.Instance.camMain.enable);
    }
}
