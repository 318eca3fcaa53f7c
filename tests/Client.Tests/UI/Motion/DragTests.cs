/*
 * Drives the drag components and the scroll helper through real pointer moves and Lua scripts. The
 * constructor loads the board, registers GameUtil with the Lua state and puts listeners on the
 * piece; each test then presses, moves and releases, and compares what scripts noted in Heard or
 * read from the objects. The order of pointer calls matters, because the first move after a press
 * only starts a drag of the piece.
 */
using Engine.UI.Elements;

namespace Client.Tests.UI.Motion;

public sealed class DragTests : IDisposable
{
    /// <summary>
    /// The numbers fix where the pointer must go: the piece covers -25 to 25 around the middle, the
    /// slot 150 to 250 on x and -50 to 50 on y. The far element follows the piece at half its way
    /// on x and not at all on y.
    /// </summary>
    private const string Board = """
        {
          "name": "board", "components": [{ "type": "RectTransform", "SizeDelta": [600, 400] }],
          "children": [
            { "name": "slot", "components": [{ "type": "RectTransform", "SizeDelta": [100, 100], "AnchoredPosition": [200, 0] }, { "type": "Image" }, { "type": "Button" }] },
            { "name": "far", "components": [{ "type": "RectTransform" }, { "type": "EUIDragFollow", "followRoot": "#piece", "followRate": [0.5, 0] }] },
            { "name": "piece", "components": [
                { "type": "RectTransform", "id": "piece", "SizeDelta": [50, 50] }, { "type": "Image" }, { "type": "Dragable" }] }]
        }
        """;

    private readonly ScriptedPanel _panel = new();

    public DragTests()
    {
        _panel.Show(Board);
        // GameUtil must be known to the Lua state before the script below uses it.
        Client.Script.GameUtil.Register(_panel.Scripts.L);
        // Only begin and end get a function; the nil between them leaves the third callback out.
        // The expression with "and" passes nil on when nothing lies below the piece, where reading
        // Name would raise an error.
        Run("""
            function heardDrag(what) return function(piece, below) note(what, piece.Name, below and below.Name) end end
            GameUtil.AddDragListener(piece:GetComponent('Dragable'), heardDrag('begin'), nil, heardDrag('end'))
            """);
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void ElementFollowsThePointerAndTellsWhereItIsDropped()
    {
        _panel.Press(10f, 0f);
        // This move starts the drag and doesn't shift the piece. The next one goes from 110 to 210
        // at the same height, so the piece ends at 100 0 and its follower, at rate 0.5, at 50 0.
        _panel.MoveTo(110f, 20f);
        _panel.MoveTo(210f, 20f);
        Assert.Equal("100 0", Run("local p = piece.Transform.LocalPosition return math.floor(p.x + 0.5) .. ' ' .. math.floor(p.y + 0.5)"));
        Assert.Equal("50 0", Run("local p = far.Transform.LocalPosition return math.floor(p.x + 0.5) .. ' ' .. math.floor(p.y + 0.5)"));
        _panel.Release();
        // The pointer is released at 210 20, inside the slot. The piece lies under the pointer
        // too, but it takes no raycasts while it is dragged, so the slot is found.
        Assert.Equal("begin piece nil, end piece slot", _panel.Heard);
        Assert.Equal("true", Run("return piece:GetComponent('Image').RaycastTarget"));
    }

    [Fact]
    public void OnlyTheLastFunctionHearsOfTheEndAndTheOthersAreLetGo()
    {
        // The table has weak keys and so doesn't keep the functions alive itself. Each function
        // captures its own i, which makes them three separate objects that can be collected one by
        // one.
        Run("""
            seen = setmetatable({}, { __mode = "k" })
            local handler = piece:AddComponent('CustomDragEventHandler')
            for i = 1, 3 do
                local function listen() note('end', i) end
                seen[listen] = true
                GameUtil.AddCustomDragEndEvent(handler, listen)
            end
            """);
        _panel.Press(10f, 0f);
        _panel.MoveTo(110f, 20f);
        _panel.Release();
        // Only the end of the text is compared, since the listeners from the constructor write
        // into it as well.
        Assert.EndsWith("end 3", _panel.Heard);
        // After a full collection one key is left: the handler holds the last function and has let
        // go of the two it replaced.
        Assert.Equal("1", Run("collectgarbage() local n = 0 for _ in pairs(seen) do n = n + 1 end return n"));
    }

    [Fact]
    public void HiddenInTheMiddleOfADragItCanBeTakenAgain()
    {
        _panel.Press(10f, 0f);
        _panel.MoveTo(110f, 20f);
        Assert.Equal("false", Run("return piece:GetComponent('Image').RaycastTarget"));
        // A copy made during the drag must not inherit the switched-off raycast target, or it
        // could never be picked up.
        Assert.True(_panel.Find("piece").Clone().GetComponent<Image>()!.RaycastTarget, "what is left in its place can be taken, too");
        // The pointer is still down here, so the raycast target comes back through the hiding
        // alone, without a release.
        Run("piece:SetActive(false)");
        Assert.Equal("true", Run("return piece:GetComponent('Image').RaycastTarget"));
    }

    [Theory]
    [InlineData(true, true, "355 350 0")]
    [InlineData(true, false, "355 0 0")]
    [InlineData(false, true, "0 350 0")]
    public void DragTurnsATarget(bool tips, bool turns, string angles)
    {
        // The flags are written out by hand because C# would print True and False, which Lua reads
        // as names of unset globals.
        Run($"""
            model = GameObject.CreatePrimitive(0)
            local drag = slot:AddComponent('DragGameObject')
            drag.Target, drag.DragRotationX, drag.DragRotationY = model.Transform, {(tips ? "true" : "false")}, {(turns ? "true" : "false")}
            """);
        _panel.Press(200f, 0f);
        // The pointer goes 10 right and 5 up, and the target turns one degree per unit against it:
        // -5 about x reads as 355, -10 about y as 350. A flag that is off leaves its angle at 0.
        _panel.MoveTo(210f, 5f);
        Assert.Equal(angles, Run("local a = model.Transform.LocalEulerAngles return ('%.0f %.0f %.0f'):format(a.x, a.y, a.z)"));
    }

    [Fact]
    public void ListScrollsToAPlaceAndSaysWhenItIsThere()
    {
        _panel.Show("""
            {
              "name": "view", "components": [
                { "type": "RectTransform", "id": "view", "SizeDelta": [200, 400] },
                { "type": "ScrollRect", "Horizontal": false, "Viewport": "#view", "Content": "#content", "Movement": "Free" }],
              "children": [{ "name": "content", "components": [{ "type": "RectTransform", "id": "content", "SizeDelta": [200, 1000] }] }]
            }
            """);
        // From here on the global view is the ScrollRect and no longer the object. At speed 6000,
        // as with speed 0 below, the function is called before a frame has run.
        Run("view = view:GetComponent('ScrollRect') GameUtil.ScrollRectScrollTo(view, 0.5, 6000, function() note('at once') end)");
        Run("GameUtil.ScrollRectScrollTo(view, 0.5, 0, function() note('without speed') end)");
        Assert.Equal("at once, without speed", _panel.Heard);
        Run("GameUtil.ScrollRectScrollTo(view, 0.5, 600, function() note('there') end)");
        _panel.Frames(1, 0f);
        // At speed 600 the scroll isn't finished after 0.25 s but is after 0.55 s.
        _panel.Frames(1, 0.25f);
        Assert.Equal("", _panel.Heard);
        _panel.Frames(1, 0.3f);
        Assert.Equal("there", _panel.Heard);
        // The content is 1000 high in a view of 400, which leaves 600 to scroll; half of that is
        // 300.
        Assert.Equal("300", Run("return content.Transform.AnchoredPosition.y"));

        // Now the content is as high as the view and 1000 wider, so the same call has to scroll
        // sideways. Half of 1000 to the left gives -500.
        Run("view.Horizontal = true content.Transform.SizeDelta = { x = 1200, y = 400 } GameUtil.ScrollRectScrollTo(view, 0.5, 5000, function() note('left') end)");
        _panel.Frames(1, 0f);
        _panel.Frames(1, 0.2f);
        Assert.Equal("left -500", $"{_panel.Heard} {Run("return content.Transform.AnchoredPosition.x")}");
    }

    private string? Run(string script) => _panel.Scripts.Run(script);
}
