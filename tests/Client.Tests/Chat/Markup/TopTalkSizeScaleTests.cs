/*
 * Checks that a text with TopTalkSizeScale sets the height of its parent, the bubble, from its own
 * height within one frame.
 */
using Client.Chat.Markup;
using Engine.UI;

namespace Client.Tests.Chat.Markup;

public sealed class TopTalkSizeScaleTests
{
    /// <summary>
    /// The heights fit 30 plus 20 for each line of 19 begun, with one line at least: 38.5 begins a
    /// third line and gives 90. 80 would begin a fifth, and the bubble keeps its 7.
    /// </summary>
    [Theory]
    [InlineData(0, 50), InlineData(19, 50), InlineData(38, 70), InlineData(38.5f, 90), InlineData(76, 110), InlineData(80, 7)]
    public void TheBubbleFitsItsText(float textHeight, float bubbleHeight)
    {
        using World world = new();
        RectTransform bubble = new GameObject("bubble").AddComponent<RectTransform>();
        var text = (RectTransform)new GameObject("text").AddComponent<TopTalkSizeScale>().Transform;
        text.SetParent(bubble);
        (bubble.SizeDelta, text.SizeDelta) = (new(7, 7), new(200, textHeight));
        world.RunFrame(0.02f);
        Assert.Equal(bubbleHeight, bubble.SizeDelta.Y);
    }
}
