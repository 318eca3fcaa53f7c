using Client.Cameras.Previews;
using Client.Input;
using Engine.Collisions;
using Engine.Input;
using Engine.Rendering.Views;
using Tools.EngineArtTest;
using Tools.EngineArtTest.PlayerTest;

namespace Client.Tests.Tools;

public sealed class ArtTestTests : IDisposable
{
    private readonly World _world = new();

    public ArtTestTests()
    {
        GameObject ground = new("ground");
        ground.Transform.Position = -Axis.Up;
        ground.AddComponent<BoxCollider>().Size = new(200f, 2f, 200f);
    }

    public void Dispose()
    {
        foreach (KeyCode key in (KeyCode[])[KeyCode.W, KeyCode.D])
            UserInput.Feed(InputEvent.KeyUp(key));
        _world.RunFrame(0.02f);
        _world.Dispose();
    }

    [Fact]
    public void EachHeldKeyMovesTheWalker()
    {
        Joysticks controls = new GameObject("controls").AddComponent<Joysticks>();
        controls._camController = new GameObject("eye").AddComponent<PlayerCamController>();
        controls._agent = new GameObject("walker").AddComponent<CharacterMover>();
        UserInput.Feed(InputEvent.KeyDown(KeyCode.W));
        Run(1f);
        Assert.Equal(new(0f, 10f), PlaceOf(controls._agent), Near);
        UserInput.Feed(InputEvent.KeyDown(KeyCode.D));
        Run(1f);
        Assert.Equal(new(10f, 20f), PlaceOf(controls._agent), Near);
    }

    [Fact]
    public void StickSteersTheRunnerAsTheCameraSeesHim()
    {
        GameObject eye = new("eye") { Tag = Camera.MainTag };
        eye.AddComponent<Camera>();
        eye.Transform.Rotation = Rotations.FromEuler(40f, 90f, 0f);
        GameObject stick = new("stick");
        stick.AddComponent<VirtualJoystick>();
        InputManager input = new GameObject("input").AddComponent<InputManager>();
        input.Joystick = stick.AddComponent<TouchJoystick>();
        GameObject runner = new("runner");
        CharacterMover mover = runner.AddComponent<CharacterMover>();
        runner.AddComponent<ThirdPersonCharacterForTest>();
        runner.AddComponent<ThirdPersonUserControlForTest>().m_InputManager = input;
        Run(0.1f);
        UserInput.Feed(InputEvent.KeyDown(KeyCode.W));
        Run(1f);
        Assert.Equal(new(8f, 0f), PlaceOf(mover), Near);
        Assert.True(Vector3.Dot(runner.Transform.Forward, Axis.Right) > 0.95f); // he looks where he runs
        UserInput.Feed(InputEvent.KeyUp(KeyCode.W));
        Run(1f);
        Assert.Equal(new(8f, 0f), PlaceOf(mover), Near);
    }

    [Fact]
    public void FlightComesBackToItsOnlyPoint()
    {
        FlyCam flight = new GameObject("flight").AddComponent<FlyCam>();
        Run(1f);
        Assert.Equal(Vector3.Zero, flight.Transform.Position); // without a way it stays
        WaypointCam way = new GameObject("way").AddComponent<WaypointCam>();
        way.Transform.Position = new(0f, 5f, 40f);
        List<float> distances = [];
        for (int second = 0; second < 30; second++)
        {
            Run(1f);
            distances.Add(Vector3.Distance(flight.Transform.Position, way.Transform.Position));
        }
        Assert.True(distances.Skip(5).Max() < 35f, string.Join(' ', distances));
        way.GameObject.Destroy();
        Run(0.1f);
        Assert.Empty(WaypointCam.waypoints);
    }

    private static Vector2 PlaceOf(Component walker) => new(walker.Transform.Position.X, walker.Transform.Position.Z);

    private static bool Near(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.5f;

    private void Run(float seconds)
    {
        for (float passed = 0f; passed < seconds - 0.001f; passed += 0.02f)
            _world.RunFrame(0.02f);
    }
}
