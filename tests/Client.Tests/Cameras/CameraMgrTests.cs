using Client.Cameras;
using Client.PostProcessing.Grading;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Tests.Cameras;

public sealed class CameraMgrTests : IDisposable
{
    private readonly World _world = new();
    private readonly Camera _camera = new GameObject("camera") { Tag = Camera.MainTag }.AddComponent<Camera>();
    private readonly Transform _rig = new GameObject("rig").Transform;
    private readonly CameraMgr _manager;

    public CameraMgrTests()
    {
        _camera.Transform.SetParent(_rig);
        _manager = CameraMgr.Instance!;
    }

    private Vector3 Position => _camera.Transform.LocalPosition;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ShakeThatFadesAtOnceIsOverAfterItsFirstFrame()
    {
        _camera.Transform.LocalPosition = new(0f, 1f, 0f);
        _manager.PlayCameraShake(0.1f, decrease: 1f, amount: 0.5f);
        _world.RunFrame(0.02f);
        Assert.InRange(Vector3.Distance(new(0f, 1f, 0f), Position), 0.0001f, 0.5f);
        Assert.Equal(0f, Position.Z);
        _world.RunFrame(0.02f);
        Assert.Equal(new(0f, 1f, 0f), Position);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void ShakeThatInterruptsAnotherLeavesTheViewInPlace(bool isPlayersView)
    {
        if (isPlayersView)
        {
            (MainCamera.Instance.camera, MainCamera.Instance.camMain.target) = (_camera, new GameObject("host").Transform);
            MainCamera.Instance.ForcePosition();
        }
        Vector3 calm = _camera.Transform.Position;
        foreach (float seconds in (float[])[9f, 0.1f, 9f, 0f])
        {
            _manager.PlayCameraShake(seconds, decrease: 0f, amount: 0.5f);
            RunFrames(MainCamera.Instance, 3);
        }
        Assert.True(Vector3.Distance(calm, _camera.Transform.Position) < 0.001f);
    }

    [Fact]
    public void ShakeGoesOnWhereAStoryHasPutTheCamera()
    {
        MainCamera main = MainCamera.Instance;
        (main.camera, main.camMain.target) = (_camera, new GameObject("host").Transform);
        _manager.PlayCameraShake(0.1f, decrease: 0f, amount: 0.5f);
        RunFrames(main, 3);
        main.enabled = false;
        _camera.Transform.Position = new(100f, 0f, 0f);
        RunFrames(main, 1);
        Assert.InRange(Vector3.Distance(new(100f, 0f, 0f), _camera.Transform.Position), 0.0001f, 0.5f);
        RunFrames(main, 10);
        Assert.Equal(100f, _camera.Transform.Position.X, 0.001f);
    }

    [Fact]
    public void CameraComesBackFromSomebodyElse()
    {
        _camera.FarPlane = 400f; // a stage has set it after the manager was made
        _manager.ChangeCameraParent(new GameObject("somebody").Transform);
        _manager.ChangeCameraParentFOV_NF(20f, 0.1f, 50f);
        _manager.ResetCameraParent();
        Assert.Equal((_rig, Vector3.Zero, 60f, 0.3f, 400f), (_camera.Transform.Parent, Position, _camera.FieldOfView, _camera.NearPlane, _camera.FarPlane));
    }

    [Fact]
    public void CameraOutlivesWhoeverItGoesAlongWith()
    {
        GameObject somebody = new("somebody");
        _manager.ChangeCameraParent(somebody.Transform);
        somebody.Transform.Position = new(3f, 0f, 0f);
        _world.RunFrame(0.02f);
        Assert.Equal(new(3f, 0f, 0f), _camera.Transform.Position);
        somebody.DestroyNow();
        _world.RunFrame(0.02f);
        Assert.Equal((_camera, Vector3.Zero), (Camera.Main, Position));
    }

    [Fact]
    public void PushComesBackToWhereTheRigHasMeanwhileMoved()
    {
        _world.RunFrame(0.02f);
        _manager.ChangeCameraParentTransform(new GameObject("place") { Transform = { Position = new(5f, 0f, 0f) } }.Transform);
        _manager.PlayCameraPush(0.1f, 0.1f, 0.1f, 1f, 1f, 1f, 0f);
        for (int i = 0; i < 20; i++)
        {
            _world.RunFrame(0.02f);
            Assert.Equal(5f, _rig.Position.X);
        }
        Assert.Equal(new(5f, 0f, 0f), _rig.Position);
    }

    [Fact]
    public void PictureGetsItsOwnColorsBack()
    {
        TonemappingColorGrading grading = _camera.GameObject.AddComponent<TonemappingColorGrading>();
        Texture rain = new Texture2D(4, 2);
        grading.SetLUTTexture(rain);
        grading.SetLUTContribution(0.4f);
        for (int i = 0; i < 2; i++)
        {
            _manager.SetLutTexture(new Texture2D(4, 2));
            _manager.SetChangeLutContribution(0f, 0f, 1f, 0.8f);
            _world.RunFrame(0.1f);
            Assert.Equal(0.8f, grading.GetLUTContribution());
        }
        _manager.ResetLut();
        _world.RunFrame(0.1f);
        Assert.Equal((rain, 0.4f), (grading.lut.texture, grading.GetLUTContribution()));
    }

    [Fact]
    public void PlayersViewIsShakenAndGlidesBackFromSomebodyElse()
    {
        MainCamera main = MainCamera.Instance;
        GameObject host = new("host");
        host.Transform.Position = new(100f, 0f, 100f);
        (main.camera, main.camMain.target) = (_camera, host.Transform);
        main.camMain.ForcePosition();
        main.ForcePosition();
        Vector3 calm = _camera.Transform.Position;

        _manager.Reset();
        _manager.PlayCameraPush(0.2f, 0.1f, 0.1f, 1f, 1f, 1f, 0f);
        RunFrames(main, 10);
        Assert.Equal(1f, Vector3.Dot(_camera.Transform.Position - calm, _camera.Transform.Forward), 0.01f);
        RunFrames(main, 30);
        Assert.True(Vector3.Distance(calm, _camera.Transform.Position) < 0.001f);

        GameObject somebody = new("somebody");
        somebody.Transform.Position = new(90f, 1f, 100f);
        _manager.ChangeCameraParent(somebody.Transform);
        RunFrames(main, 10);
        Assert.Equal(somebody.Transform.Position, _camera.Transform.Position);
        _manager.ResetCameraParent();
        Vector3 before = somebody.Transform.Position;
        for (int i = 0; i < 120; i++)
        {
            RunFrames(main, 1);
            Assert.True(Vector3.Distance(before, _camera.Transform.Position) < 1f, "the view jumped");
            before = _camera.Transform.Position;
        }
        Assert.True(Vector3.Distance(calm, before) < 0.01f);
    }

    private void RunFrames(MainCamera main, int count)
    {
        for (int i = 0; i < count; i++)
        {
            _world.RunFrame(1f / 60f);
            main.Tick(1f / 60f);
        }
    }
}
