/*
 * Runs the EUITween components and WKPlayTween from Lua, the way panels use them. A card with an
 * image and a child with a CanvasGroup are shown first, and the script function at() turns vectors
 * into text with two decimals, so results can be compared as strings. Tests either begin a tween
 * and run frames by RunFrames, or call Sample directly to check the value for one moment without
 * any time passing.
 */
namespace Client.Tests.UI.Motion;

public sealed class EUITweenTests : IDisposable
{
    /// <summary>
    /// The card's place of 100 50 is the start the position tweens pick up. The group carries an
    /// Image beside its CanvasGroup, so the alpha case shows that the CanvasGroup is the one that
    /// fades.
    /// </summary>
    private const string Card = """
        {
          "name": "card", "components": [{ "type": "RectTransform", "SizeDelta": [200, 100], "AnchoredPosition": [100, 50] }, { "type": "Image" }],
          "children": [{ "name": "group", "components": [{ "type": "RectTransform" }, { "type": "CanvasGroup" }, { "type": "Image" }] }]
        }
        """;

    private readonly ScriptedPanel _panel = new();

    public EUITweenTests()
    {
        _panel.Show(Card);
        Run("function at(v) return ('%.2f %.2f %.2f'):format(v.x, v.y, v.z) end");
    }

    public void Dispose() => _panel.Dispose();

    /// <summary>
    /// Halfway values follow from the current state: from 100 to 300 gives 200, from scale 1 to 3
    /// gives 2. Rotations go the short way, so 270 is reached over -90, and its middle, -45, reads
    /// as 315.
    /// </summary>
    [Theory]
    [InlineData("EUITweenPosition.Begin(card, 1, _Vector3Ctor_(300, 50, 4))", "at(tween.value)", "200.00 50.00 2.00", "300.00 50.00 4.00")]
    [InlineData("EUITweenScale.Begin(card, 1, _Vector3Ctor_(3, 1, 1))", "at(tween.scale)", "2.00 1.00 1.00", "3.00 1.00 1.00")]
    [InlineData("EUITweenAlpha.Begin(card, 1, 0)", "card:GetComponent('Image').Color.A", "0.5", "0")]
    [InlineData("EUITweenAlpha.Begin(group, 1, 0)", "group:GetComponent('CanvasGroup').Alpha", "0.5", "0")]
    [InlineData("EUITweenImageFill.Begin(card, 1, 0.2, 0.6)", "('%.2f'):format(card:GetComponent('Image').FillAmount)", "0.40", "0.60")]
    [InlineData("EUITweenRotation.Begin(card, 1, Rotations.FromEuler(0, 0, 270))", "at(card.Transform.LocalEulerAngles)", "0.00 0.00 315.00", "0.00 0.00 270.00")]
    public void BegunByAScriptItGoesFromNowToTheEnd(string begin, string value, string half, string end)
    {
        Run($"tween = {begin}");
        // The first frame takes no time and lets the tween begin; the second brings it to half of
        // its one second.
        RunFrames(0f, 0.5f);
        Assert.Equal(half, Run($"return {value}"));
        // This makes 1.1 s in all. The value must stop exactly at the end, and the tween must
        // switch itself off.
        RunFrames(0.6f);
        Assert.Equal(end, Run($"return {value}"));
        Assert.Equal("false", Run("return tween.Enabled"));
        Assert.Empty(_panel.Scripts.Errors);
    }

    [Fact]
    public void OnlyPlaceAndScaleFollowACurvePastTheEnd()
    {
        // The curve rises to 2 at time 1. Place goes to 100 + 2 x 100 = 300 and scale to 1 + 2 x 1
        // = 3, while alpha, fill and rotation are held at their ends, 0.5, 0.5 and 270.
        Run("""
            tweens = { EUITweenPosition.Begin(card, 1, _Vector3Ctor_(200, 50, 0)), EUITweenScale.Begin(card, 1, _Vector3Ctor_(2, 2, 2)),
                EUITweenAlpha.Begin(card, 1, 0.5), EUITweenImageFill.Begin(card, 1, 0, 0.5), card:AddComponent('EUITweenRotation') }
            tweens[5].to = _Vector3Ctor_(0, 0, 270)
            for _, tween in ipairs(tweens) do tween.Curve = AnimationCurve.Linear(0, 0, 1, 2) tween:Sample(1, false) end
            """);
        Assert.Equal("300.00 50.00 0.00|3.00 3.00 3.00|0.5|0.5|0.00 0.00 270.00", Run("""
            local image = card:GetComponent('Image')
            return table.concat({ at(tweens[1].value), at(tweens[2].value), image.Color.A, image.FillAmount, at(card.Transform.LocalEulerAngles) }, '|')
            """));
        // At 0.25 the curve gives 0.5, and half of 270 is 135. Angles set through "to" are blended
        // as numbers, unlike the rotation given to Begin.
        Run("tweens[5]:Sample(0.25, false)");
        Assert.Equal("0.00 0.00 135.00", Run("return at(card.Transform.LocalEulerAngles)")); // the long way round
    }

    [Fact]
    public void AnObjectThatCannotFadeSaysSoAndStaysAsItIs()
    {
        // Name makes the object reachable for scripts as plain. It has neither an Image nor a
        // CanvasGroup, so the call must leave one script error and not throw into the test.
        _panel.Name(new GameObject("plain"));
        Run("EUITweenAlpha.Begin(plain, 0, 0.5)");
        Assert.Contains("TweenAlpha need a Image or CanvasGroup Component", Assert.Single(_panel.Scripts.Errors));
    }

    [Fact]
    public void PanelHearsWhenTheTweensOfAnObjectHaveFinished()
    {
        // The object must be opened with a touched card and the player started by Replay before
        // anything is reported; the tween itself lasts 0.5 s.
        Run("""
            player = card:AddComponent('WKPlayTween')
            card:AddComponent('EUITweenScale').Duration = 0.5
            open(card):Touch(card)
            player:Replay()
            """);
        // The frame of 0.6 s passes the tween's end, and after one more frame the panel has been
        // told exactly once.
        RunFrames(0f, 0.6f, 0f);
        Assert.Equal("onPlayTweenFinish card", _panel.Heard);
    }

    private string? Run(string script) => _panel.Scripts.Run(script);

    /// <summary>
    /// Each value is one frame of that length, so 0, 0.5 is not the same as a single frame of 0.5.
    /// </summary>
    private static void RunFrames(params ReadOnlySpan<float> seconds)
    {
        foreach (float time in seconds)
            World.Current.RunFrame(time);
    }
}
