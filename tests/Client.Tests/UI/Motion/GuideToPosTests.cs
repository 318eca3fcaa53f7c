using Engine.UI;

namespace Client.Tests.UI.Motion;

public sealed class GuideToPosTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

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
}
