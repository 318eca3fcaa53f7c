/*
 * Checks how a CameraBrain moves a real camera between its own placement and that of virtual
 * cameras. The constructor puts the brain on the camera, with a blend of one second, and prepares
 * a view that is switched off. Tests then switch views on and off, run frames and read where the
 * camera has ended up.
 */
using Engine.Rendering.Views;
using Engine.Rigs;

namespace Engine.Tests.Rigs;

public sealed class CameraBrainTests : IDisposable
{
    private readonly World _world = new();
    private readonly CameraBrain _brain;
    private readonly Transform _camera = new GameObject("camera").Transform;
    private readonly GameObject _view = new("view");

    public CameraBrainTests()
    {
        _camera.GameObject.AddComponent<Camera>();
        _brain = _camera.GameObject.AddComponent<CameraBrain>();
        _brain.m_DefaultBlend = new() { Time = 1f };
        _view.SetActive(false);
        _view.Transform.Position = new(10f, 5f, 0f);
        _view.AddComponent<VirtualCamera>().Lens.FieldOfView = 30f;
    }

    public void Dispose() => _world.Dispose();

    [Theory, InlineData(20), InlineData(60)]
    public void ViewsChangeWithoutAJerk(int framesPerSecond)
    {
        float seconds = 1f / framesPerSecond;
        Vector3 own = Vector3.Zero, position = own, velocity = new(4f, 0f, 0f);
        for (int i = 0; i < 6 * framesPerSecond; i++)
        {
            // The view comes on after 1 s and goes off after 2.5 s, which are whole frame numbers
            // at both rates: 20 and 50, or 60 and 150.
            if (i == framesPerSecond || i == 2.5f * framesPerSecond)
                _view.SetActive(!_view.ActiveSelf);
            own += new Vector3(4f, 0f, 0f) * seconds;
            // The brain writes to this same transform, so the camera's own position is set anew
            // before each frame and kept apart in own.
            _camera.Position = own; // somebody else's camera goes on with its player
            _world.RunFrame(seconds);
            Vector3 next = (_camera.Position - position) / seconds;
            // The bound is on acceleration, so it scales with the frame: the velocity may change
            // by less than 6 at 20 frames a second and by less than 2 at 60.
            Assert.True(Vector3.Distance(velocity, next) < 120f * seconds, $"from {velocity} to {next} in frame {i}");
            (position, velocity) = (_camera.Position, next);
            // At 2.4 s the blend that began at 1 s is over and the view is still on, so position
            // and field of view must be exactly the view's.
            if (i == 2.4f * framesPerSecond)
                Assert.Equal((_view.Transform.Position, 30f), (position, _camera.GameObject.GetComponent<Camera>()!.FieldOfView));
        }
        Assert.Equal(own, position);
    }

    [Fact]
    public void NewBrainStartsFromWhatTheCameraShows()
    {
        _camera.Position = new(50f, 0f, 50f);
        _view.SetActive(true);
        _world.RunFrame(0.02f);
        Assert.Equal(new(50f, 0f, 50f), _camera.Position);
        _world.RunFrame(0.02f);
        // The view is about 64 units away. One frame of 0.02 s in a blend of 1 s may cover less
        // than one of them.
        Assert.True(Vector3.Distance(new(50f, 0f, 50f), _camera.Position) < 1f);
    }

    [Fact]
    public void LastViewThatCameCountsAndACutIsAtOnce()
    {
        _brain.m_DefaultBlend = new() { Style = BlendStyle.Cut };
        _view.SetActive(true);
        _world.RunFrame(0.02f);
        Assert.Equal(_view.Transform.Position, _camera.Position);
        GameObject second = new("second");
        second.Transform.Position = new(0f, 9f, 0f);
        second.AddComponent<VirtualCamera>().LookAt = _view.Transform;
        _world.RunFrame(0.02f);
        Assert.Equal(second.Transform.Position, _camera.Position);
        // The camera aims 1.2 above the target's position, not at the position itself.
        Assert.True(VectorMath.Angle(_camera.Forward, _view.Transform.Position + new Vector3(0f, 1.2f, 0f) - _camera.Position) < 0.1f);
        second.SetActive(false);
        _view.SetActive(false);
        _world.RunFrame(0.02f);
        // With both views off, the camera returns to where it stood before the first one came.
        Assert.Equal(Vector3.Zero, _camera.Position);
    }
}
