/*
 * Runs GameUtil's interface functions from Lua against real panel objects: child search, dropdown
 * options, widget depths, pausing of moving comments and a few small services. The constructor
 * registers GameUtil in the panel's Lua state before a test runs its script. Scripts reach objects
 * as globals under their names, so Show or Name has to come before the script that uses them.
 * Results come back as text, with a missing value as "nil", and are compared with the expected
 * text.
 */
using Client.Script;
using Client.Tests.UI;
using Engine.UI;
using Engine.UI.Controls;
using Engine.WKit.Widgets;

namespace Client.Tests.Script;

public sealed class InterfaceFunctionsTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public InterfaceFunctionsTests() => GameUtil.Register(_panel.Scripts.L);

    public void Dispose() => _panel.Dispose();

    /// <summary>
    /// The search goes level by level and starts with the object itself: from first, its own child
    /// x beats the deeper one under deep. The last argument ignores case, so 'UI' finds ui, while
    /// 'X' with false finds nothing. Inactive children count, as ok_btn shows, and an empty postfix
    /// fits the starting object at once.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.FindChildBFS(ui, 'x', false)", "x in ui")]
    [InlineData("GameUtil.FindChildBFS(ui, 'X', false)", "nil")]
    [InlineData("GameUtil.FindChildBFS(ui, 'UI', true)", "ui in canvas")]
    [InlineData("GameUtil.FindChildBFS(first, 'x', true)", "x in first")]
    [InlineData("GameUtil.FindChildBFSByPostfix(ui, '_btn', false)", "ok_btn in first")]
    [InlineData("GameUtil.FindChildBFSByPostfix(ui, '_BTN', true)", "ok_btn in first")]
    [InlineData("GameUtil.FindChildBFSByPostfix(ui, '', false)", "ui in canvas")]
    [InlineData("GameUtil.FindChildBFS(ui, 'x', nil)", "FindChildBFS: param 3 must be bool")]
    [InlineData("GameUtil.FindChildBFS(ui, {}, true)", "FindChildBFS: param 2 must be string")]
    public void NearestChildIsFoundFirst(string search, string found)
    {
        _panel.Show("""
            { "name": "ui", "components": [{ "type": "RectTransform" }], "children": [
                { "name": "first", "children": [{ "name": "deep", "children": [{ "name": "x" }] }, { "name": "ok_btn", "active": false }, { "name": "x" }] },
                { "name": "x" }] }
            """);
        // The and/or chain ends in found whenever the call fails or finds nothing, so one
        // expression yields "x in ui", nil or the bare error message.
        Assert.Equal(found, _panel.Scripts.Run($$"""
            local succeeded, found = pcall(function() return {{search}} end)
            return succeeded and found and found.Name .. ' in ' .. found.Transform.Parent.Name or found
            """));
    }

    [Fact]
    public void DropdownGetsItsOptionsWhenAllAreTexts()
    {
        GameObject box = _panel.Show("""{ "name": "box", "components": [{ "type": "RectTransform" }, { "type": "DropdownExt" }] }""");
        _panel.Scripts.Run("GameUtil.SetDropdownOptions(box:GetComponent('DropdownExt'), { 'a', 2, 'c' })");
        Assert.Equal("a 2 c", Options());
        // The list is checked as a whole before the dropdown changes: true is refused, and the
        // valid 'd' ahead of it is not added either. Numbers pass as texts, which is why 2 was
        // accepted above.
        Assert.Contains("Lua traceback:", _panel.Scripts.Run("return select(2, pcall(GameUtil.SetDropdownOptions, box:GetComponent('DropdownExt'), { 'd', true }))"));
        Assert.Equal("a 2 c", Options());

        string Options() => string.Join(' ', box.GetComponent<Dropdown>()!.Options.Select(option => option.Text));
    }

    [Fact]
    public void DepthsOfWidgetsAreFoundAndRaised()
    {
        GameObject top = new("top"), low = new("low", typeof(WKWidget)), high = new("high", typeof(WKWidget));
        low.Transform.SetParent(top.Transform);
        high.Transform.SetParent(low.Transform);
        // The inactive widget must still count: after adding 10 the depths are 5 and 7, and the 7
        // expected below belongs to this one.
        high.SetActive(false);
        (low.GetComponent<WKWidget>()!.Depth, high.GetComponent<WKWidget>()!.Depth) = (-5, -3);
        _panel.Name(top);
        // The result does not drop below 0: the largest depth here is -3, yet 0 comes back.
        Assert.Equal("0", _panel.Scripts.Run("return GameUtil.GetMaxWKitDepthRecursively(top)"));
        Assert.Equal("7", _panel.Scripts.Run("GameUtil.AddWKitDepthRecursively(top, 10) return GameUtil.GetMaxWKitDepthRecursively(top)"));
        Assert.Equal("nil", _panel.Scripts.Run("return GameUtil.GetMaxWKitDepthRecursively(nil)"));
    }

    [Fact]
    public void CommentsWaitWhileSomebodyTypes()
    {
        GameObject line = _panel.Show("""
            { "name": "line", "components": [{ "type": "RectTransform" }, { "type": "BarrageLine", "tweenList": ["#one"] }],
              "children": [{ "name": "comment", "components": [{ "type": "RectTransform" }, { "type": "EUITweenPosition", "id": "one", "to": [-100, 0, 0] }] }] }
            """);
        RectTransform comment = (RectTransform)line.Transform.GetChild(0);
        _panel.Scripts.Run("GameUtil.InputFieldPopUpHandle(line, 1, line)");
        // The position is taken after the pause, so five frames without change prove that the
        // tween stands still. It heads for x = -100, so once it is released x must become smaller.
        float position = comment.AnchoredPosition.X;
        _panel.Frames(5);
        Assert.Equal(position, comment.AnchoredPosition.X);
        _panel.Scripts.Run("GameUtil.InputFieldHideHandle(line, 1, line)");
        _panel.Frames(5);
        Assert.True(comment.AnchoredPosition.X < position);
    }

    /// <summary>
    /// Flags follow Lua's truth rules: nil switches the cameras off and 1 switches them on. The
    /// anti-aliasing value loses its fraction, so 4.7 reads back as 4. Error messages are compared
    /// whole, including the function name they carry.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.SelectorGizmosDebug({ { x = 1, y = 2 } }, canvas)", "nil")]
    [InlineData("GameUtil.ScrollRectScrollTo(canvas, 1, 100, note)", "nil")]
    [InlineData("GameUtil.SelectorGizmosDebug(1, canvas)", "SetSelectorGizmos: param 1 must be table")]
    [InlineData("GameUtil.SelectorGizmosDebug({}, 1)", "SetSelectorGizmos: param 2 must be usredata")]
    [InlineData("GameUtil.SetAllEUIModelCamStatus(nil) local off = GameUtil.GetAllEUIModelCamStatus() GameUtil.SetAllEUIModelCamStatus(1) note(off, EUIModel.enable_all_model_cam)", "false true")]
    [InlineData("GameUtil.SetEUIModel2AntiAliasing(4.7) note(EUIModel2.antiAliasing) GameUtil.SetEUIModel2AntiAliasing(1) GameUtil.EUIModelLayerResort()", "4")]
    public void SmallServicesCheckAndAct(string script, string outcome)
    {
        _panel.Name(_panel.Canvas);
        string? problem = _panel.Scripts.Run($"return select(2, pcall(function() {script} end))");
        // What the script noted wins; only when nothing was noted does the error, or "nil" for a
        // quiet success, become the outcome.
        Assert.Equal(outcome, _panel.Heard is { Length: > 0 } heard ? heard : problem);
    }
}
