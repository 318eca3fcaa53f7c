/*
 * Tests GlideUtils, the tween functions offered to scripts, on two counts: that values arrive
 * where and when they should, and that Lua callbacks are let go afterwards. Note makes a Lua
 * function that adds a word to the global string calls and is also listed in a table with weak
 * keys. Run plays frames of given lengths, Calls reads the string, and AssertReleased collects
 * garbage and expects the table to be empty. A reference that a finished or killed tween still
 * held would therefore fail the test.
 */
using Client.Lua;
using Client.Tests.Lua;
using Client.UI.Motion;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.Tests.UI.Motion;

public sealed class GlideUtilsTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();
    private readonly GameObject _object = new("object");

    /// <summary>
    /// The weak keys let the table watch the functions without keeping them alive; with ordinary
    /// keys the release check could never succeed.
    /// </summary>
    public GlideUtilsTests() => _scripts.Run("functions = setmetatable({}, { __mode = 'k' }) calls = ''");

    public void Dispose()
    {
        // The world goes first, while the Lua state that its tweens' callbacks refer to still
        // exists.
        _world.Dispose();
        _scripts.Dispose();
    }

    [Fact]
    public void SequenceRunsItsStepsOneAfterTheOther()
    {
        TweenSequence sequence = GlideUtils.GetSequence();
        // Linear easing makes the halfway values exact: after 0.5 s the object is at 2 of 4.
        GlideUtils.Append(sequence, GlideUtils.SetEase(GlideUtils.Move(_object.Transform, new(4f, 0f, 0f), 1f), Ease.Linear));
        GlideUtils.AppendInterval(sequence, 1f);
        GlideUtils.AppendCallback(sequence, Note("middle"));
        GlideUtils.Append(sequence, GlideUtils.SetEase(GlideUtils.LocalMove(_object.Transform, new(4f, 8f, 0f), 1f), Ease.Linear));
        GlideUtils.AddOnComplete(sequence, Note("end"));
        Run(0.5f);
        Assert.Equal(new Vector3(2f, 0f, 0f), _object.Transform.Position);
        // The time is now 1.5 s, within the pause that lasts from 1 to 2 s, so nothing has been
        // called yet.
        Run(1f);
        Assert.Equal("", Calls);
        // At 2.5 s the callback after the pause has run and the second move is half done, 4 of 8.
        Run(1f);
        Assert.Equal("middle ", Calls);
        Assert.Equal(4f, _object.Transform.Position.Y, tolerance: 1e-4f);
        Run(1f);
        Assert.Equal("middle end ", Calls);
        AssertReleased();
    }

    [Fact]
    public void SequenceMayBeFilledLaterAndAnEmptyOneStillEnds()
    {
        // One sequence gets only an end function and must still call it. The other stays empty for
        // two frames, 1 s in all, and must then accept a step and play it to its end.
        TweenSequence sequence = GlideUtils.GetSequence(), empty = GlideUtils.GetSequence();
        GlideUtils.AddOnComplete(empty, Note("empty"));
        Run(0.5f);
        Run(0.5f);
        Assert.Equal("empty ", Calls);
        GlideUtils.Append(sequence, GlideUtils.Move(_object.Transform, new(4f, 0f, 0f), 1f));
        Run(1f);
        Assert.Equal(4f, _object.Transform.Position.X);
        Assert.False(sequence.IsAlive);
    }

    [Fact]
    public void FadingLeavesTheTransformAsItIs()
    {
        Transform transform = _object.Transform;
        GlideUtils.Fade(transform, 0f, 1f, null);
        Run(1f);
        // The object starts without a CanvasGroup, so Fade has to add one. Adding some interface
        // components gives an object a new RectTransform, which would leave a script's reference
        // to the old transform useless; fading must not do that.
        Assert.Same(transform, _object.Transform);
        Assert.Equal(0f, _object.GetComponent<CanvasGroup>()!.Alpha);
    }

    /// <summary>
    /// Names must match exactly, including case. With an unknown name or null the function is
    /// simply never called, but it has to be released all the same.
    /// </summary>
    [Theory]
    [InlineData("OnStart", "x ")]
    [InlineData("OnPlay", "x ")]
    [InlineData("OnUpdate", "x ")]
    [InlineData("OnStep", "x ")]
    [InlineData("OnComplete", "x ")]
    [InlineData("OnKill", "x ")]
    [InlineData("OnRewind", "")]
    [InlineData("onstart", "")]
    [InlineData("1", "")]
    [InlineData(null, "")]
    public void EventCallsItsFunctionOnceAndNothingStaysBehind(string? name, string expected)
    {
        Tween tween = GlideUtils.Scale(_object.Transform, Vector3.One, 1f);
        // Three loops of 1 s would give OnUpdate and OnStep several chances to call, yet one call
        // is expected.
        GlideUtils.SetLoops(tween, 3);
        // The same tween comes back even for an unknown name, so scripts can chain calls. The
        // second function for an event replaces the first, which must be neither called nor kept.
        Assert.Same(tween, GlideUtils.AddEvent(tween, name, Note("replaced")));
        GlideUtils.AddEvent(tween, name, Note("x"));
        Run(1f, 1f, 1f, 1f);
        Assert.Equal(expected, Calls);
        AssertReleased();
    }

    [Fact]
    public void FunctionsOfATweenThatNeverEndsOrNeverWasAreReleased()
    {
        // This tween would need 5 s; destroying its object after 1 s ends it without completion.
        GlideUtils.AddEvent(GlideUtils.Move(_object.Transform, Vector3.One, 5f), "OnComplete", Note("never"));
        // A null tween is accepted quietly, and the function handed over with it is still
        // released. A null transform for Move, below, raises a LuaException instead.
        GlideUtils.AddEvent(null, "OnComplete", Note("never"));
        GlideUtils.SetEvent(null, "id", "OnComplete", Note("never"));
        GlideUtils.AppendCallback(null, Note("never"));
        Run(1f);
        _object.DestroyNow();
        Run(1f);
        Assert.Equal("", Calls);
        AssertReleased();
        Assert.Throws<LuaException>(() => GlideUtils.Move(null!, Vector3.One, 1f));
    }

    [Fact]
    public void InterfaceElementsChangeTheirOwnValues()
    {
        Image image = _object.AddComponent<Image>();
        // The cast works only after the Image was added, since that gives the plain object a
        // RectTransform.
        var rect = (RectTransform)_object.Transform;
        GlideUtils.AnchorPos(rect, new(10f, 20f), 1f, Note("position"));
        GlideUtils.SizeDelta(rect, new(30f, 40f), 1f, null);
        GlideUtils.Fade(rect, 0f, 1f, null);
        image.FillAmount = 0f;
        // Each of the three loops adds to the last: 0.25 after 1 s and 0.75 at the end, rather
        // than starting from 0 again.
        Tween fill = GlideUtils.FillAmount(image, 0.25f, 1f, 3, null)!;
        Slider slider = new GameObject("slider").AddComponent<Slider>();
        // With -1 loops the tween never ends, but its function is already called after the first
        // round.
        Tween endless = GlideUtils.SliderValue(slider, 1f, 1f, -1, Note("slider"))!;
        Run(1f);
        Assert.Equal((new Vector2(10f, 20f), new Vector2(30f, 40f)), (rect.AnchoredPosition, rect.SizeDelta));
        Assert.Equal((0f, 0.25f, 1f), (_object.GetComponent<CanvasGroup>()!.Alpha, image.FillAmount, slider.Value));
        Assert.Equal("position slider ", Calls);
        Run(1f, 1f, 1f);
        Assert.Equal(0.75f, image.FillAmount);
        Assert.Equal((false, true), (fill.IsAlive, endless.IsAlive));
    }

    /// <summary>
    /// Tags don't count as letters, and an open one is closed early, so two letters of bold give
    /// "&lt;b&gt;bo&lt;/b&gt;". A lone "&lt;" is an ordinary letter. The emoji takes two chars, and
    /// at two letters only its first half would be due, so it is left out.
    /// </summary>
    [Theory]
    [InlineData("plain", 0, "")]
    [InlineData("plain", 2, "pl")]
    [InlineData("<b>bold</b> text", 2, "<b>bo</b>")]
    [InlineData("<b>bold</b> text", 6, "<b>bold</b> t")]
    [InlineData("a < b", 3, "a <")]
    [InlineData("a😀b", 2, "a")]
    public void TypedTextNeverShowsHalfATag(string text, int letters, string expected)
    {
        Text label = _object.AddComponent<Text>();
        // The duration equals the number of visible chars, so with linear easing one appears per
        // second and the seconds run equal the letters due.
        int length = text.Replace("<b>", "").Replace("</b>", "").Length;
        GlideUtils.SetEase(GlideUtils.DoText(label, text, length, null)!, Ease.Linear);
        Run(letters);
        Assert.Equal(expected, label.Content);
        Run(length);
        Assert.Equal(text, label.Content);
    }

    [Fact]
    public void ScrollViewThatOnlyGoesToTheSideScrollsThere()
    {
        ScrollRect view = _object.AddComponent<ScrollRect>();
        ((RectTransform)_object.Transform).SizeDelta = new(100f, 100f);
        GameObject content = new("content", typeof(RectTransform));
        content.Transform.SetParent(_object.Transform);
        view.Content = (RectTransform)content.Transform;
        // The content is larger than the view in both directions, so only the Vertical switch
        // decides that the target of 1 applies to the horizontal position.
        view.Content.SizeDelta = new(300f, 300f);
        view.Vertical = false;
        GlideUtils.NormalizedPos(view, 1f, 1f, null);
        Run(1f, 0f);
        Assert.Equal(1f, view.HorizontalNormalizedPosition, tolerance: 0.01f);
    }

    private string Calls => _scripts.Run("return calls")!;

    /// <summary>
    /// Each argument is one frame; Run(1f, 1f) lets tweens take two steps where Run(2f) would give
    /// them one.
    /// </summary>
    private void Run(params float[] seconds)
    {
        foreach (float frame in seconds)
            _world.RunFrame(frame);
    }

    /// <summary>
    /// The text is pasted into Lua source between single quotes, so it must not contain a quote or
    /// a backslash.
    /// </summary>
    private LuaFunctionRef Note(string text)
    {
        nint L = _scripts.L;
        LuaNativeApi.DoString(L, $"local function f() calls = calls .. '{text} ' end functions[f] = true return f");
        LuaFunctionRef reference = LuaFunctionRef.FromArgument(L, -1)!;
        // The function is taken off the Lua stack again, so that the returned reference is the
        // only thing that keeps it alive. Left there, it would make AssertReleased fail.
        LuaNativeApi.Pop(L, 1);
        return reference;
    }

    /// <summary>
    /// next returns nil only for an empty table, so one surviving function is enough to fail.
    /// </summary>
    private void AssertReleased() => Assert.Equal("nil", _scripts.Run("collectgarbage() return next(functions)"));
}
