using Client.Drama.Sequences;
using Client.Tests.UI;
using Engine.Sequences;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.Tests.Drama;

public sealed class CaptionTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private readonly Cutscene _cutscene;
    private readonly GameObject _display;
    private readonly Text _line;

    public CaptionTests()
    {
        GameObject scene = _panel.Show("""
            {
              "name": "scene",
              "components": [
                { "type": "RectTransform" }, { "type": "Cutscene" },
                { "type": "PlayTweenText", "id": "first", "Duration": 1, "m_content": "夜😀ab", "m_openOneByOne": true, "m_next": "#second",
                  "m_movieParent": "#display", "m_topMask": "#sky", "m_bottomMask": "#earth", "m_movieText": "#line", "m_topY": -20, "m_textX": 5 },
                { "type": "PlayTweenText", "id": "second", "StartTime": 1, "Duration": 1, "m_content": "end", "m_textSize": 30,
                  "m_movieParent": "#display", "m_topMask": "#sky", "m_bottomMask": "#earth", "m_movieText": "#line" },
                { "type": "PlayTweenText", "StartTime": 3, "Duration": 1, "m_movieParent": "#display" }
              ],
              "children": [{
                "name": "display", "id": "display", "active": false,
                "components": [{ "type": "RectTransform" }],
                "children": [
                  { "name": "Camera", "components": [{ "type": "Camera" }] },
                  { "name": "sky", "components": [{ "type": "RectTransform", "id": "sky" }] },
                  { "name": "earth", "components": [{ "type": "RectTransform", "id": "earth" }] },
                  { "name": "line", "components": [{ "type": "RectTransform" }, { "type": "Text", "id": "line" }] }
                ]
              }]
            }
            """);
        _cutscene = scene.GetComponent<Cutscene>()!;
        _display = scene.Transform.GetChild(0).GameObject;
        _line = _display.GetComponentInChildren<Text>(includeInactive: true)!;
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void CaptionsFollowEachOtherOnOneDisplay()
    {
        _cutscene.Play();
        _panel.Frames(1);
        Assert.True(_display.ActiveSelf);
        Assert.Equal("", _line.Content);
        Assert.Equal((new Vector2(0f, -20f), new Vector2(5f, 130f)),
            (((RectTransform)_display.Transform.Find("sky")!).AnchoredPosition, _line.RectTransform.AnchoredPosition));
        List<string> seen = [];
        for (string last = ""; _cutscene.Time < 1f; _panel.Frames(1))
        {
            if (_line.Content != last)
                seen.Add(last = _line.Content);
        }
        Assert.Equal(["夜", "夜😀", "夜😀a", "夜😀ab"], seen);
        _panel.Frames(1);
        Assert.Equal(("end", 30, true), (_line.Content, _line.FontSize, _display.ActiveSelf));
        while (_cutscene.Time < 2.2f)
            _panel.Frames(1);
        Assert.False(_display.ActiveSelf);
    }

    [Fact]
    public void NothingStaysOfASceneThatIsSkipped()
    {
        _cutscene.Play();
        _panel.Frames(3);
        _cutscene.Stop();
        Assert.Equal((false, "夜😀ab"), (_display.ActiveSelf, _line.Content));
    }

    [Fact]
    public void IncompleteDisplayIsNamedAndStaysAway()
    {
        _cutscene.Play();
        while (_cutscene.Time < 3.2f)
            _panel.Frames(1);
        Assert.False(_display.ActiveSelf);
        Assert.Contains("Tween动画文字功能无法使用", Assert.Single(_panel.Scripts.Errors));
    }
}
