using Client.Settings;
using Client.UI;
using Client.UI.ScreenShape;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Effects;
using Engine.Rendering.Views;
using Engine.UI.Canvases;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;

namespace Client.Tests.UI;

public sealed class GUIRootTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose()
    {
        _world.Dispose();
        Graphics.Device = new NullDevice(); // a test may have changed its size
    }

    [Fact]
    public void RootsAreMadeOnceAndLieOverEachOther()
    {
        Canvas root = GUIRoot.GetEUIRoot();
        int count = GameObject.FindAll<Transform>().Length;
        Camera[] cameras = [GUIRoot.GetEUICamera3d(), GUIRoot.GetEUICamera(), GUIRoot.GetEUICamera1()];
        Assert.Equal([5f, 6f, 8f], cameras.Select(camera => camera.Depth));
        Assert.Same(root.GameObject, GUIRoot.GetEUIRootObj());
        Assert.Equal(count, GameObject.FindAll<Transform>().Length);
        Assert.Single(GameObject.FindAll<EventSystem>());
        Assert.Equal(0f, GUIRoot.GetEUICameraObj().GetComponent<GaussianBlur>()!.Amount);
        Assert.False(GUIRoot.GetEUIBloom().Enabled);
    }

    [Fact]
    public void ToolkitHasARootOfItsOwnThatFollowsTheResolution()
    {
        WKRoot root = GUIRoot.GetUIRoot();
        Assert.Null(GameObject.Find("EUIRoot"));
        Assert.Single(GameObject.FindAll<EventSystem>());
        Assert.Same(GameObject.Find("UI Root(2D)"), GUIRoot.GetUIRootObj());
        Assert.Same(GUIRoot.GetCameraObj().GetComponent<WKEventCamera>(), GUIRoot.GetUICamera());
        Assert.Equal(10f, GUIRoot.GetCamera().Depth);
        GUIRoot.SetResolution(1280.9f, 720.9f);
        Assert.Equal((1280, 720), (root.ManualWidth, root.ManualHeight));
        root.GameObject.Destroy();
        Assert.NotSame(root, GUIRoot.GetUIRoot());
    }

    [Fact]
    public void SceneChangeTakesTheRootsAndTheNextUseMakesThemAgain()
    {
        Canvas first = GUIRoot.GetEUIRoot();
        GameObject.Find("EUIRoot")!.Destroy();
        Canvas second = GUIRoot.GetEUIRoot();
        Assert.NotSame(first, second);
        Assert.True(GUIRoot.GetEUICamera1().Exists());
        Assert.Single(GameObject.FindAll<EventSystem>()); // the first one is still there
    }

    [Fact]
    public void ResolutionLastsUntilTheNextUse()
    {
        CanvasScaler scaler = GUIRoot.GetEUIRootObj1().GetComponent<CanvasScaler>()!;
        GUIRoot.SetResolution(1280.9f, 720.9f);
        Assert.Equal(new(1280.9f, 720.9f), scaler.ReferenceResolution);
        GUIRoot.GetEUICamera();
        Assert.Equal(new(1920f, 1080f), scaler.ReferenceResolution);
    }

    [Fact]
    public void PanelsAreLargerWhileTheScreenIsNarrow()
    {
        ClientHost.Instance = new GameObject("host", typeof(NarrowScreenFitter)).AddComponent<TestHost>();
        CanvasScaler scaler = GUIRoot.GetEUIRootObj().GetComponent<CanvasScaler>()!;
        WKRoot toolkit = GUIRoot.GetUIRoot();
        foreach ((int width, int height, float expected) in ((int, int, float)[])[(1920, 1080, 1920f), (960, 1280, 1280f), (1024, 768, 1280f), (2560, 1080, 1920f)])
        {
            Graphics.Device.Resize(width, height);
            _world.RunFrame(0.02f);
            Assert.Equal((expected, (int)expected), (scaler.ReferenceResolution.X, toolkit.ManualWidth));
        }
    }

    [Theory]
    [InlineData(1024, 768, -13.333f)]
    [InlineData(1920, 1080, -10f)]
    [InlineData(2400, 1080, -10f)]
    public void CameraStepsBackOnNarrowScreens(int width, int height, float z)
    {
        Graphics.Device.Resize(width, height);
        GameObject camera = new("camera", typeof(CameraAdapter43d));
        camera.Transform.Position = new(1f, 2f, -10f);
        _world.RunFrame(0.02f);
        Assert.Equal(z, camera.Transform.Position.Z, 2);
        camera.Transform.Position = default;
        _world.RunFrame(0.02f);
        Assert.Equal(0f, camera.Transform.Position.Z);
    }
}
