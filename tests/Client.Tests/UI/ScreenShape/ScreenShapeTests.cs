using Client.Sdk;
using Client.UI.ScreenShape;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.UI;

namespace Client.Tests.UI.ScreenShape;

public sealed class ScreenShapeTests : IDisposable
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
}
