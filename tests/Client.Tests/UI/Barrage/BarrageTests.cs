/*
 * Checks that BarrageResetTween puts a comment back at the origin once its position tween has
 * carried it out to the left.
 */
using Engine.UI;

namespace Client.Tests.UI.Barrage;

public sealed class BarrageTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void CommentThatHasLeftTheScreenStartsAnew()
    {
        RectTransform rect = (RectTransform)_panel.Show("""
            { "name": "comment", "components": [{ "type": "RectTransform", "AnchoredPosition": [-1949, 9] }, { "type": "EUITweenPosition", "from": [-1949, 9, 0], "to": [-1960, 9, 0], "Duration": 0.1 }, { "type": "BarrageResetTween" }] }
            """).Transform;
        _panel.Frames(10);
        // The tween keeps y at 9 throughout, so a zero there can come only from the reset.
        Assert.Equal(Vector2.Zero, rect.AnchoredPosition);
    }
}
