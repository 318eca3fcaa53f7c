using Client.Sdk;
using Client.UI.Guides;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.UI;

namespace Client.Tests.UI.Guides;

public sealed class GuideTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose()
    {
        _panel.Dispose();
        Graphics.Device = new NullDevice();
    }

    [Fact]
    public void PanelsKeepClearOfTheNotch()
    {
        _panel.Show("""
            { "name": "whole", "components": [{ "type": "RectTransform", "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0] }],
              "children": [{ "name": "bg", "components": [{ "type": "RectTransform", "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0] }] }] }
            """);
        _panel.Scripts.Run("""
            notch = NotchAdapterManager.Instance
            notch.customNotchHeight = 40
            notch:Regist(whole:GetComponent('RectTransform'))
            """);
        _panel.Frames(2);
        SystemInfoBridge.HASNOTCH = true; // some devices tell of it late
        _panel.Frames(2);
        RectTransform panel = (RectTransform)_panel.Find("whole").Transform, back = (RectTransform)panel.GetChild(0);
        Assert.Equal((new Vector2(40f, 0f), new Vector2(-40f, 0f)), (panel.OffsetMin, panel.OffsetMax));
        Assert.Equal((new Vector2(-40f, 0f), new Vector2(40f, 0f)), (back.OffsetMin, back.OffsetMax));
        panel.GameObject.DestroyNow();
        NotchAdapterManager.Instance.Adapter();
    }

    [Theory, InlineData(1000, 1000, "high"), InlineData(1001, 1000, "wide")]
    public void ScreensShapeChoosesWhatIsShown(int width, int height, string shown)
    {
        Graphics.Device.Resize(width, height);
        GameObject wide = new("wide"), high = new("high");
        ScreenOrientationSelector selector = new GameObject("selector").AddComponent<ScreenOrientationSelector>();
        (selector.landscapeElements, selector.portraitElements) = ([wide, null], [high]);
        _panel.Frames();
        Assert.Equal((shown == "wide", shown == "high"), (wide.ActiveSelf, high.ActiveSelf));
    }

    [Fact]
    public void LayoutComesBackAsItWas()
    {
        RectTransform rect = (RectTransform)_panel.Show("""{ "name": "box", "components": [{ "type": "RectTransform", "AnchoredPosition": [5, 6], "SizeDelta": [70, 80] }] }""").Transform;
        TransformData data = new(rect);
        rect.GameObject.SetActive(false);
        (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition) = (Vector2.Zero, Vector2.One, new(1f, 2f));
        rect.LocalScale = new(3f);
        data.Restore();
        Assert.Equal((true, new Vector2(5f, 6f), new Vector2(70f, 80f), Vector3.One), (rect.GameObject.ActiveSelf, rect.AnchoredPosition, rect.Rect.Size, rect.LocalScale));
        rect.GameObject.DestroyNow();
        data.Restore();
    }

    /// <summary>A frame that was hidden before it found its place finds it when it is shown.</summary>
    [Theory, InlineData(false, false), InlineData(false, true), InlineData(true, false)]
    public void FrameLiesOverItsTarget(bool follows, bool isHiddenMeanwhile)
    {
        _panel.Show("""
            { "name": "board", "components": [{ "type": "RectTransform" }], "children": [
                { "name": "target", "components": [{ "type": "RectTransform", "AnchoredPosition": [100, 50], "SizeDelta": [30, 20], "Pivot": [0, 1] }] },
                { "name": "frame", "components": [{ "type": "RectTransform" }, { "type": "GuideToPos" }] }] }
            """);
        _panel.Scripts.Run($"frame:GetComponent('GuideToPos'):SetTarget(target, {(follows ? "true" : "false")})");
        RectTransform frame = (RectTransform)_panel.Find("frame").Transform, target = (RectTransform)_panel.Find("target").Transform;
        if (isHiddenMeanwhile)
        {
            frame.GameObject.SetActive(false);
            _panel.Frames(3);
            frame.GameObject.SetActive(true);
        }
        _panel.Frames(3);
        Assert.Equal((target.Position, target.Rect), (frame.Position, frame.Rect));
        target.AnchoredPosition = default;
        _panel.Frames(3);
        Assert.Equal(follows, target.Position == frame.Position);
        target.GameObject.Destroy();
        _panel.Frames(2);
    }

    [Theory]
    [InlineData(100, 50, 2f, 0.25f, "", 0.5f, "done")]
    [InlineData(0, 5, 1f, 0.5f, "", 1f, "done")]
    [InlineData(0, 0, 1f, 0f, "done", 0f, "done")]
    [InlineData(10, 5, 0f, 0.5f, "done", 0.5f, "done")]
    public void SliderFillsUpAndTells(int most, int total, float duration, float half, string heardHalf, float end, string heard)
    {
        _panel.Show("""{ "name": "bar", "components": [{ "type": "RectTransform" }, { "type": "Slider" }, { "type": "SliderAnimation" }] }""");
        SliderAnimation filling = _panel.Find("bar").GetComponent<SliderAnimation>()!;
        _panel.Scripts.Run("function done() calls[1] = 'done' end");
        Client.Lua.LuaNativeApi.GetGlobal(_panel.Scripts.L, "done");
        filling.SetOnFinish(Client.Lua.LuaFunctionRef.FromArgument(_panel.Scripts.L, -1));
        filling.SetMaxValue(most);
        filling.SetTotalValue(total);
        filling.SetSpeed(duration);
        _panel.Frames(1, 0f); // a standing clock moves nothing
        _ = _panel.Heard;
        _panel.Frames(25);
        Assert.Equal((half, heardHalf), (MathF.Round(filling.GetComponent<Engine.UI.Controls.Slider>()!.Value, 3), _panel.Heard));
        _panel.Frames(30);
        Assert.Equal((end, heard), (filling.GetComponent<Engine.UI.Controls.Slider>()!.Value, _panel.Heard));
    }

    [Fact]
    public void CommentThatHasLeftTheScreenStartsAnew()
    {
        RectTransform rect = (RectTransform)_panel.Show("""
            { "name": "comment", "components": [{ "type": "RectTransform", "AnchoredPosition": [-1949, 9] }, { "type": "EUITweenPosition", "from": [-1949, 9, 0], "to": [-1960, 9, 0], "Duration": 0.1 }, { "type": "BarrageResetTween" }] }
            """).Transform;
        _panel.Frames(10);
        Assert.Equal(Vector2.Zero, rect.AnchoredPosition);
    }
}
