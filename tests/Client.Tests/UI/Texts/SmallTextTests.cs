using Client.UI.Texts;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.Tests.UI.Texts;

public sealed class SmallTextTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void LabelFollowsTheSliderAndGivesWayWhenItIsFull()
    {
        _panel.Show("""
            {
              "name": "panel",
              "components": [{ "type": "RectTransform" }],
              "children": [
                { "name": "begin", "components": [{ "type": "RectTransform", "id": "begin", "AnchoredPosition": [-100, 5] }] },
                { "name": "end", "components": [{ "type": "RectTransform", "id": "end", "AnchoredPosition": [100, 5] }] },
                { "name": "label", "components": [{ "type": "RectTransform", "id": "label" }, { "type": "Text" }] },
                { "name": "full", "components": [{ "type": "RectTransform" }, { "type": "Text", "id": "full" }] },
                {
                  "name": "slider",
                  "components": [
                    { "type": "RectTransform" },
                    { "type": "Slider" },
                    { "type": "SliderMoveText", "textTm": "#label", "beginTm": "#begin", "endTm": "#end", "offset_x": 3, "finishText": "#full" }
                  ]
                }
              ]
            }
            """);
        Slider slider = _panel.Find("slider").GetComponent<Slider>()!;
        slider.Value = 0.123f;
        _panel.Frames(2);
        Text label = _panel.Find("label").GetComponent<Text>()!;
        Assert.Equal("13", label.Content);
        Assert.Equal(-72.4f, label.RectTransform.AnchoredPosition.X, 0.01f);
        slider.Value = 0.6f;
        _panel.Frames();
        Assert.Equal("60", label.Content);
        slider.Value = 0.995f;
        _panel.Frames();
        Assert.Equal((false, true), (label.GameObject.ActiveSelf, _panel.Find("full").ActiveSelf));
        Assert.Equal("100", _panel.Find("full").GetComponent<Text>()!.Content);
    }

    [Fact]
    public void DigitRollsAndStaysAtItsLastValue()
    {
        GameObject lottery = new("lottery", typeof(Text), typeof(RandomText));
        (RandomText digit, Text text) = (lottery.GetComponent<RandomText>()!, lottery.GetComponent<Text>()!);
        (digit.m_text, digit.m_isFirst) = (text, true);
        HashSet<string> seen = [];
        for (int i = 0; i < 23; i++)
        {
            _panel.Frames(1, 0.1f);
            seen.Add(text.Content);
        }
        Assert.InRange(seen.Count, 3, 8);
        Assert.DoesNotContain("0", seen);
        _panel.Frames(5, 0.1f);
        Assert.Equal(digit.defaultValue.ToString(), text.Content);
        Assert.InRange(digit.defaultValue, 1, 9);
    }
}
