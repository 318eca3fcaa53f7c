using Client.Cameras;
using Client.Core;
using Client.Input;
using Client.Tests.UI;
using Engine.Collisions;
using Engine.Device;
using Engine.Input;
using Engine.Rendering.Views;

namespace Client.Tests.Input;

/// <summary>A button lies over the right half of a scene. What it gets isn't meant for the scene, whatever the player presses with.</summary>
public sealed class SceneTouchTests : IDisposable
{
    private const string Button = """
        { "name": "button", "components": [{ "type": "RectTransform", "AnchoredPosition": [300, 0], "SizeDelta": [500, 600] }, { "type": "Image" }, { "type": "Button" }] }
        """;

    private readonly ScriptedPanel _panel = new();
    private readonly ScreenClickHandler _clicks = new();

    public SceneTouchTests()
    {
        GameObject eye = new("eye", typeof(Camera)) { Tag = "MainCamera" };
        eye.Transform.Position = new(0f, 10f, 0f);
        eye.Transform.EulerAngles = new(90f, 0f, 0f);
        GameObject ground = new("ground") { Layer = GameLayers.Terrain };
        ground.AddComponent<BoxCollider>().Size = new(100f, 1f, 100f);
        _panel.Show(Button);
        _panel.Scripts.Run("OnClickScreen = function() note('screen') end; OnClickGround = function() note('ground') end; OnDblClkGround = OnClickGround");
    }

    public void Dispose()
    {
        DeviceInfo.Platform = PlatformKind.WindowsPlayer;
        _panel.Dispose();
    }

    [Theory]
    [InlineData(false, -300f, "screen, ground")]
    [InlineData(false, 300f, "")]
    [InlineData(true, -300f, "screen, ground")]
    [InlineData(true, 300f, "")]
    public void TapsReachTheGroundBesideTheInterfaceOnly(bool withFinger, float x, string heard)
    {
        Feed(withFinger, x, isDown: true);
        Feed(withFinger, x, isDown: false);
        Assert.Equal(heard, _panel.Heard);
    }

    [Theory]
    [InlineData(false, -300f, true)]
    [InlineData(false, 300f, false)]
    [InlineData(true, -300f, true)]
    [InlineData(true, 300f, false)]
    public void DragsOnAPhoneTurnTheViewBesideTheInterfaceOnly(bool withFinger, float x, bool turns)
    {
        DeviceInfo.Platform = PlatformKind.Android;
        MainCameraTouchCtl control = new GameObject("control").AddComponent<MainCameraTouchCtl>();
        Feed(withFinger, x, isDown: true);
        Assert.Equal(turns, control.isDrag);
        Feed(withFinger, x, isDown: false);
        Assert.False(control.isDrag);
    }

    private void Feed(bool withFinger, float x, bool isDown)
    {
        Vector2 place = new(640f + x, 360f);
        if (!withFinger)
            UserInput.Feed(InputEvent.MouseMoved(place));
        _panel.Feed((withFinger, isDown) switch
        {
            (true, true) => InputEvent.TouchBegan(7, place),
            (true, false) => InputEvent.TouchEnded(7),
            (false, true) => InputEvent.MouseDown(0),
            (false, false) => InputEvent.MouseUp(0),
        });
        _clicks.Tick();
    }
}
