/*
 * Checks a map whose camera is moved by dragging, whose panels change places so that it has no
 * end, and whose ways are shown up to the current stage. The constructor leaves the map inactive
 * with common settings; most tests add their own, and Start then turns it on and lets a frame
 * pass. RouteStreamer, which the map plays way after way, is also checked by itself. Pointer
 * places given to the panel count from the middle of the screen.
 */
using Client.UI.Maps;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Tests.UI.Maps;

public sealed class MainMapTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private readonly MainMap _map;
    private readonly Transform _eye;

    public MainMapTests()
    {
        GameObject owner = new("map");
        owner.SetActive(false); // its settings come first, as from a file
        _map = owner.AddComponent<MainMap>();
        GameObject eye = new("eye", typeof(Camera));
        _eye = eye.Transform;
        (_map.sceneCamera, _map.goCamera, _map.Reset_pos) = (eye.GetComponent<Camera>(), eye, new(0f, 100f, 0f));
        (_map.moveDisScale, _map.panel_width) = (100f, 50f); // a pixel of 1080 is a metre
        _map.m_all_loop_root = [new("0"), new("1"), new("2")];
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void DragMovesTheMapWhichRunsOnABit()
    {
        Start();
        _panel.Press(0f, 0f);
        _panel.MoveTo(-40f, 20f);
        // The screen is 720 high and the scale is meant for 1080, so a pixel is 1.5 metres: 40 to
        // the left moves the camera by 60 in X, and 20 up by -30 in Z.
        Assert.Equal(new(60f, 100f, -30f), Rounded);
        UserInputRelease(-60f, 20f);
        float after = _eye.LocalPosition.X;
        Assert.True(after > 60f);
        _panel.Frames(200);
        Assert.True(_eye.LocalPosition.X > after);
        float rest = _eye.LocalPosition.X;
        _panel.Frames(5);
        Assert.Equal(rest, _eye.LocalPosition.X);

        _panel.Press(0f, 0f);
        _map.GameObject.SetActive(false); // closed in the middle of a drag
        _panel.Release();
        _map.GameObject.SetActive(true);
        // If the drag from before the closing were still going on, this press, 300 further on,
        // would move the camera.
        _panel.Press(300f, 0f);
        Assert.Equal(rest, _eye.LocalPosition.X);
    }

    [Fact]
    public void MapEndsAtItsBoundsAndTouchesOfPanelsLeaveItAlone()
    {
        (_map.m_right, _map.m_below, _map.Reset_pos) = (30f, -10f, new(99f, 100f, 0f));
        Start();
        Assert.Equal(new(30f, 100f, 0f), Rounded);
        _panel.Press(0f, 0f);
        _panel.MoveTo(-40f, 50f);
        Assert.Equal(new(30f, 100f, -10f), Rounded);
        _panel.Release();
        _panel.Show("""{ "name": "button", "components": [{ "type": "RectTransform" }, { "type": "Image" }] }""");
        // The button lies under the pointer and takes this touch; otherwise the move would shift
        // the camera by -60, well within the bounds.
        _panel.Press(0f, 0f);
        _panel.MoveTo(40f, 0f);
        Assert.Equal(new(30f, 100f, -10f), Rounded);
    }

    [Fact]
    public void PanelsOfAnEndlessMapChangeSides()
    {
        Start();
        _panel.Press(0f, 0f);
        _panel.MoveTo(-80f, 0f);
        // The camera is at 120, so the panel at 0 goes on by three widths of 50, to 150; it
        // returns when the camera does.
        Assert.Equal("150 50 100", Panels);
        _panel.MoveTo(0f, 0f);
        Assert.Equal("0 50 100", Panels);
    }

    [Fact]
    public void OpenWaysStreamOneAfterTheOther()
    {
        RouteStreamer[] ways = [.. Enumerable.Range(0, 4).Select(_ => new GameObject("way").AddComponent<RouteStreamer>())];
        foreach (RouteStreamer way in ways)
        {
            (way.player_time, way.close_time) = (1f, 0.5f);
            way.GameObject.SetActive(false);
        }
        _map.m_streamer_one = [ways[0], ways[1], ways[2]];
        _map.m_streamer_two = [ways[3]];
        Start();
        // Stage 1 opens the places 0 and 1 of both lists: ways 0 and 1 in the first, and way 3,
        // the only one, in the second.
        _map.p_cur_stage_index = 1;
        _map.InitStreamer();
        _map.PlayStreamer();
        Assert.Equal("0__3", Shown());
        _panel.Frames(11, 0.1f);
        // Way 0 has run for its 1 second, so way 1 starts while way 0 stays for another 0.5. Way 3
        // has no successor and waits for the first list, so that both start anew together.
        Assert.Equal("01_3", Shown());
        _panel.Frames(7, 0.1f);
        Assert.Equal("_1__", Shown());
        _panel.Frames(9, 0.1f);
        Assert.Equal("0__3", Shown()); // and so on
        _panel.Frames(20, 0.1f);
        Assert.Equal("_1__", Shown());
        _map.p_cur_stage_index = 2; // while the last way that was open comes to its end
        _panel.Frames(9, 0.1f);
        Assert.Equal("0__3", Shown());
        _panel.Frames(8, 0.1f);
        _map.InitStreamer();
        Assert.Equal("____", Shown());
        _map.PlayStreamer();
        _panel.Frames(5, 0.1f);
        Assert.Equal("0__3", Shown());
        _map.StopStreamer();
        Assert.Equal("____", Shown());

        string Shown() => string.Concat(ways.Select((way, i) => way.GameObject.ActiveSelf ? $"{i}" : "_"));
    }

    [Fact]
    public void StreamerThatIsPlayedByItsOwnOwnerStartsAnew()
    {
        RouteStreamer way = new GameObject("way").AddComponent<RouteStreamer>();
        int count = 0;
        (way.player_time, way.close_time) = (0.5f, 10f);
        way.finish_callback = () =>
        {
            count++;
            way.Play();
        };
        // Play has to end the run before it, whose close_time of 10 seconds would otherwise pass
        // within the 30 of this test.
        way.finish_replay = () => Assert.Fail("an earlier run went on");
        way.Play();
        _panel.Frames(300, 0.1f);
        // 30 seconds hold at most 30 / 0.5 = 60 runs; a run that takes up to two frames of 0.1
        // longer still leaves more than 40.
        Assert.InRange(count, 40, 60);
    }

    [Theory, InlineData(-1, "---"), InlineData(0, "+--"), InlineData(1, "++-"), InlineData(9, "+++")]
    public void WaysShowWhetherTheyAreOpen(int stage, string open)
    {
        MeshRenderer[] ways = [.. Enumerable.Range(0, 3).Select(_ => new GameObject("way").AddComponent<MeshRenderer>())];
        Material yes = new(Shader.Find("Engine/Lit")!), no = new(Shader.Find("Engine/Lit")!);
        (_map.map_route_one, _map.map_route_two) = ([ways[0], null, ways[2]], [null, ways[1]]);
        (_map.open_map_material, _map.not_open_map_material, _map.p_cur_stage_index) = (yes, no, stage);
        // A way's place in its own list decides, and empty places are passed over: ways[1] is at 1
        // in the second list, so it opens from stage 1.
        _map.InitRoute();
        Assert.Equal(open, string.Concat(ways.Select(way => way.SharedMaterial == yes ? '+' : '-')));
    }

    private Vector3 Rounded => new(MathF.Round(_eye.LocalPosition.X, 2), MathF.Round(_eye.LocalPosition.Y, 2), MathF.Round(_eye.LocalPosition.Z, 2));

    private string Panels => string.Join(' ', _map.m_all_loop_root.Select(panel => MathF.Round(panel!.Transform.LocalPosition.X)));

    private void Start()
    {
        _map.GameObject.SetActive(true);
        _panel.Frames();
    }

    /// <summary>Lets go in the same frame in which the pointer moves.</summary>
    private void UserInputRelease(float x, float y)
    {
        // Feed takes pixels of the screen, whose middle is (640, 360), and no frame is run between
        // the move and the release.
        Engine.Input.UserInput.Feed(Engine.Input.InputEvent.MouseMoved(new(640f + x, 360f + y)));
        _panel.Release();
    }
}
