using Client.Cameras;
using Client.Cameras.Modes;
using Client.Core;
using Client.Input;
using Client.Tests.UI;
using Engine;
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
    [InlineData(PlatformKind.Android, false, -300f, true)]
    [InlineData(PlatformKind.Android, false, 300f, false)]
    [InlineData(PlatformKind.Android, true, -300f, true)]
    [InlineData(PlatformKind.Android, true, 300f, false)]
    [InlineData(PlatformKind.WindowsPlayer, false, 300f, false)]
    [InlineData(PlatformKind.WindowsPlayer, true, -300f, true)]
    [InlineData(PlatformKind.WindowsPlayer, true, 300f, false)]
    public void DragsTurnTheViewBesideTheInterfaceOnly(PlatformKind platform, bool withFinger, float x, bool turns)
    {
        DeviceInfo.Platform = platform;
        MainCameraTouchCtl control = new GameObject("control").AddComponent<MainCameraTouchCtl>();
        Feed(withFinger, x, isDown: true);
        Assert.Equal(turns, control.isDrag);
        MainCameraController view = MainCamera.Instance.camMain;
        (float yaw, float pitch) = (view.yawDegree, view.pitchDegree);
        Vector2 aside = new(704f + x, 396f); // a twentieth of the screen
        Do(withFinger ? InputEvent.TouchMoved(7, aside) : InputEvent.MouseMoved(aside));
        Assert.Equal(turns ? (-20f, -5f) : (0f, 0f), (MathF.Round(view.targetYaw - yaw, 2), MathF.Round(view.targetPitch - pitch, 2)));
        Feed(withFinger, x, isDown: false);
        Assert.False(control.isDrag);
    }

    [Fact]
    public void FingersThatComeAndGoDuringAPinchDontMakeTheViewJump()
    {
        DeviceInfo.Platform = PlatformKind.Android;
        new GameObject("control").AddComponent<MainCameraTouchCtl>();
        MainCameraController view = MainCamera.Instance.camMain;
        Do(InputEvent.TouchBegan(1, Place("-300")));
        Do(InputEvent.TouchBegan(2, Place("-280")));
        Do(InputEvent.TouchBegan(3, Place("-10")));
        Do(InputEvent.TouchEnded(2)); // the next pair is much further apart
        Assert.Equal(6f, view.defaultFollowDistance);
        Do(InputEvent.TouchMoved(1, Place("-310")));
        Assert.Equal(6f - 10f * 10f * Clock.FrameTime, view.defaultFollowDistance, 0.001f);
        Do(InputEvent.TouchMoved(1, Place("-500")));
        Do(InputEvent.TouchEnded(3));
        Do(InputEvent.TouchMoved(1, Place("-501")));
        Assert.Equal(0f, view.targetYaw, 1f);
    }

    [Theory]
    [InlineData("tap 0 wait tap 0 wait tap 0", "ground, double, double")]
    [InlineData("tap 0 rest tap 0", "ground, ground")]
    [InlineData("down 0 move 12 up", "")] // a drag
    [InlineData("down 0 move 8 up", "ground")]
    [InlineData("down 0 second up", "")]
    [InlineData("hide down 300 show up", "")] // a panel comes meanwhile
    [InlineData("tap -200", "somebody")] // behind a stone
    [InlineData("tap -400", "")] // too far behind one
    public void TapsArentDragsAndFindWhoStandsBehindThings(string gestures, string heard)
    {
        _panel.Scripts.Run("OnClickScreen = function() end; OnDblClkGround = function() note('double') end");
        AddStone(-200f, depth: 3f);
        AddStone(-400f, depth: 7f);
        string[] words = gestures.Split(' ');
        for (int i = 0; i < words.Length; i++)
        {
            switch (words[i])
            {
                case "tap":
                    Do(InputEvent.TouchBegan(1, Place(words[++i])));
                    Do(InputEvent.TouchEnded(1));
                    break;
                case "down": Do(InputEvent.TouchBegan(1, Place(words[++i]))); break;
                case "move": Do(InputEvent.TouchMoved(1, Place(words[++i]))); break;
                case "second":
                    Do(InputEvent.TouchBegan(2, Place("-100")));
                    Do(InputEvent.TouchEnded(2));
                    break;
                case "hide" or "show": _panel.Scripts.Run($"button:SetActive({(words[i] == "show" ? "true" : "false")})"); break;
                case "up": Do(InputEvent.TouchEnded(1)); break;
                case "wait": _panel.Frames(10); break;
                case "rest": _panel.Frames(20); break;
            }
        }
        Assert.Equal(heard, _panel.Heard);
    }

    [Fact]
    public void FingersThatComeTogetherAreOneTouchOfTheScreenAndNoTap()
    {
        UserInput.Feed(InputEvent.TouchBegan(1, Place("-100")));
        Do(InputEvent.TouchBegan(2, Place("-200")));
        Do(InputEvent.TouchEnded(1));
        Do(InputEvent.TouchEnded(2));
        Assert.Equal("screen", _panel.Heard);
    }

    [Fact]
    public void ObjectsHearOfPressesAndTheDeviceOfJerks()
    {
        _panel.Scripts.Run("OnShake = function() note('shake') end");
        GameObject bell = new("bell");
        bell.Transform.Position = new(0f, 3f, 0f);
        bell.AddComponent<BoxCollider>();
        bell.AddComponent<ObjectClick>();
        _panel.Name(bell);
        _panel.Scripts.Run("bell:GetComponent('ObjectClick'):RegClickCallBack(function(what) note(what) end)");
        _panel.Click(0f, 0f);
        Assert.Equal("1, 2", _panel.Heard);

        ShakeDetector.Init();
        foreach (float felt in (float[])[0f, 0.9f, 0f, 1f, 0f, 1f])
            _panel.Feed(InputEvent.Accelerated(new(felt, 0f, 0f)));
        Assert.Equal("shake", _panel.Heard); // the next one has to wait a little
    }

    private static Vector2 Place(string x) => new(640f + float.Parse(x, System.Globalization.CultureInfo.InvariantCulture), 360f);

    /// <summary>A stone that hides somebody from a tap.</summary>
    private void AddStone(float x, float depth)
    {
        Ray sight = Camera.Main!.ScreenPointToRay(new(640f + x, 360f, 0f));
        GameObject stone = new("stone"), somebody = new("somebody") { Layer = GameLayers.Npc };
        stone.Transform.Position = sight.Origin + sight.Direction * 1f;
        somebody.Transform.Position = sight.Origin + sight.Direction * (1f + depth);
        somebody.AddComponent<Listener>().Heard = () => _panel.Scripts.Run("note('somebody')");
        foreach (GameObject thing in (GameObject[])[stone, somebody])
            thing.AddComponent<BoxCollider>().Size = new(0.4f);
    }

    /// <remarks>The game looks at the input before the interface does.</remarks>
    private void Do(InputEvent input)
    {
        MainThread.Post(_clicks.Tick);
        _panel.Feed(input);
    }

    private void Feed(bool withFinger, float x, bool isDown)
    {
        Vector2 position = new(640f + x, 360f);
        if (!withFinger)
            UserInput.Feed(InputEvent.MouseMoved(position));
        Do((withFinger, isDown) switch
        {
            (true, true) => InputEvent.TouchBegan(7, position),
            (true, false) => InputEvent.TouchEnded(7),
            (false, true) => InputEvent.MouseDown(0),
            (false, false) => InputEvent.MouseUp(0),
        });
    }

    private sealed class Listener : ScriptComponent, IClickable
    {
        public Action Heard = static () => { };

        public void OnClick() => Heard();
    }
}
