/*
 * Checks how EUIMsgHandler carries control events to Lua functions, and how scripts change, misuse
 * or outlive that link. The constructor shows one shop panel; a test then calls the Lua helper
 * open, which ties a handler to the panel and its controls. Without a function table it notes each
 * call by name, otherwise only the given functions are called, with me as self. Heard returns the
 * calls since the last read and empties the list, so its order and position in a test matter.
 */
using Client.Lua;
using Client.UI.Events;
using Engine.Input;

namespace Client.Tests.UI;

public sealed class EUIMsgHandlerTests : IDisposable
{
    /// <summary>
    /// The tests aim by these positions: buy is in the middle, plain 200 to the right, the input
    /// field 300 up and the scroll view 200 down. Moving a control here means changing the
    /// coordinates in the tests.
    /// </summary>
    private const string Shop = """
        {
          "name": "shop", "components": [{ "type": "RectTransform", "SizeDelta": [1200, 700] }],
          "children": [
            { "name": "buy", "components": [
                { "type": "RectTransform", "SizeDelta": [100, 40] }, { "type": "Image" }, { "type": "Button" }, { "type": "CommonTips", "tips_id": 7 }] },
            { "name": "plain", "components": [
                { "type": "RectTransform", "SizeDelta": [100, 40], "AnchoredPosition": [200, 0] }, { "type": "Image" }, { "type": "Button" }, { "type": "CommonTips" }] },
            { "name": "sound", "components": [
                { "type": "RectTransform", "SizeDelta": [100, 40], "AnchoredPosition": [0, 100] }, { "type": "Image" }, { "type": "Toggle" }] },
            { "name": "amount", "components": [
                { "type": "RectTransform", "SizeDelta": [200, 40], "AnchoredPosition": [0, 200] }, { "type": "Image" },
                { "type": "Slider", "HandleRect": "#handle" }],
              "children": [{ "name": "handle", "components": [{ "type": "RectTransform", "id": "handle", "SizeDelta": [0, 0] }] }] },
            { "name": "name", "components": [
                { "type": "RectTransform", "SizeDelta": [200, 40], "AnchoredPosition": [0, 300] }, { "type": "Image" },
                { "type": "InputField", "TextComponent": "#text" }],
              "children": [{ "name": "text", "components": [{ "type": "RectTransform" }, { "type": "Text", "id": "text" }] }] },
            { "name": "goods", "components": [
                { "type": "RectTransform", "SizeDelta": [200, 200], "AnchoredPosition": [0, -200] }, { "type": "Image" },
                { "type": "ScrollRect", "Content": "#list" }],
              "children": [{ "name": "list", "components": [{ "type": "RectTransform", "id": "list", "SizeDelta": [400, 400] }],
                "children": [{ "name": "item", "components": [{ "type": "RectTransform", "SizeDelta": [60, 60] }, { "type": "Image" }, { "type": "Button" }] }] }] }
          ]
        }
        """;

    private readonly ScriptedPanel _panel = new();

    public EUIMsgHandlerTests()
    {
        _panel.Show(Shop);
        // CommonTips calls this global after a click with its tips_id, so buy adds "tips 7" to the
        // calls. The one on plain has no id and must stay silent.
        Run("function ShowCommonTips(id) note('tips', id) end");
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void PressAndClickCallFunctionsInOrder()
    {
        Run("open(shop)");
        _panel.Press(10f, 5f);
        // The detail calls carry the movement and then the position from the lower left corner:
        // the middle is at 640, 360, so a press at 10, 5 gives 650, 365.
        Assert.Equal("onEnter buy, onSelect buy, onDown buy, onGuideClick buy down, onDownDetail buy 0 0 650 365, onInitializePotentialDrag buy", Heard());
        _panel.Release();
        Assert.Equal("onUp buy, onUpDetail buy 0 0 650 365, onGuideClick buy click, onClick buy, tips 7", Heard());
        _panel.Click(200f, 0f);
        Assert.EndsWith("onClick plain", Heard());
    }

    /// <summary>
    /// If onClick and onClickObj are both there, only the latter is called, and it gets the object
    /// instead of its name. An error in one function, or in looking it up through a metatable, must
    /// not keep the later calls from running.
    /// </summary>
    [Theory]
    [InlineData("{ onClick = function(self, name) note(self, name) end }", "me buy, tips 7")]
    [InlineData("{ onClick = note, onClickObj = function(self, it) note(self, it == buy) end }", "me true, tips 7")]
    [InlineData("{ onGuideClickObj = function(self, it, what) note(it.Name, what) end }", "buy down, buy click, tips 7")]
    [InlineData("{ onGuideClick = function() error('oops') end, onClick = note }", "me buy, tips 7")]
    [InlineData("setmetatable({}, { __index = function(_, name) if name == 'onDown' then error('oops') end return name == 'onClick' and note or nil end })", "me buy, tips 7")]
    [InlineData("{}", "tips 7")]
    public void ScriptChoosesWhatItHears(string functions, string calls)
    {
        Run($"open(shop, {functions})");
        _panel.Click(0f, 0f);
        Assert.Equal(calls, Heard());
        // Each call has to leave the Lua stack as it found it, even after an error; leftovers
        // would pile up with each event.
        Assert.Equal(0, LuaNativeApi.lua_gettop(_panel.Scripts.L));
    }

    [Fact]
    public void ErrorOfAFunctionIsLoggedWithItsTraceback()
    {
        // The failing function is called by another one, so its name is in the traceback only if
        // that is taken before the stack unwinds.
        Run("function buyIt() error('sold out') end open(shop, { onClick = function() buyIt() end })");
        _panel.Click(0f, 0f);
        string error = Assert.Single(_panel.Scripts.Errors);
        Assert.Contains("sold out\nstack traceback:", error);
        Assert.Contains("in function 'buyIt'", error);
    }

    [Fact]
    public void BackKeyClicksItsTarget()
    {
        // The target gets the click alone, without the enter, down and up calls of a real pointer.
        Run("open(shop) back = plain:AddComponent('VXReturnComponent') back.TargetObj = buy back:InvokeClick()");
        Assert.Equal("onGuideClick buy click, onClick buy, tips 7", Heard());
    }

    [Theory]
    [InlineData("shop:FindChild('sound'):GetComponent('Toggle').IsOn = true", "onBoolValueChanged sound true")]
    [InlineData("amount:GetComponent('Slider').Value = 0.25", "onFloatValueChanged amount 0.25")]
    [InlineData("_G.name:GetComponent('InputField').Text = '你好'", "onStrValueChanged name 你好")]
    public void NewValuesArrive(string change, string call)
    {
        Run("open(shop)");
        // The value is set by a script and not by the pointer, and the call must have arrived by
        // the time the script returns. A quarter is exact in binary, so it prints as 0.25.
        Assert.Equal("nil", Run(change));
        Assert.Equal(call, Heard());
    }

    [Fact]
    public void TypedTextAndItsEndArrive()
    {
        Run("open(shop, { onStrValueChanged = note, onEditEnd = note })");
        _panel.Click(0f, 300f);
        _panel.Feed(InputEvent.Typed("Li"));
        // The field ends 100 to the right of its middle, so this click falls beside it and ends
        // the editing.
        _panel.Click(500f, 300f);
        Assert.Equal("me name Li, me name Li", Heard());
    }

    [Fact]
    public void ButtonInAScrollViewLeavesDragsToIt()
    {
        Run("open(shop, { onBeginDrag = function(s, ...) note('drag', ...) end, onEndDrag = function(s, name) note('end', name) end, onRectValueChanged = function(s, name) note('scrolled', name) end })");
        _panel.Frames();
        // Reading here throws away whatever the view reported while it was first laid out.
        Heard();
        _panel.Press(0f, 0f);
        _panel.MoveTo(0f, 20f);
        _panel.Release();
        // The pointer went 20 up from the middle, hence the movement 0 20 and the position 640,
        // 360 + 20 = 380.
        Assert.Equal("drag buy 0 20 640 380, end buy", Heard());
        _panel.Press(0f, -200f);
        // This drag starts on the button inside the scroll view. No drag call may arrive for that
        // button: the view takes the movement and reports one scroll.
        _panel.MoveTo(0f, -180f);
        _panel.MoveTo(0f, -170f);
        Assert.Equal("scrolled goods", Heard());
    }

    /// <summary>
    /// Touching a control twice must not double its calls, and the handler that touched it last
    /// owns it. UnTouch on the panel covers its children and silences the tips too. A nil object is
    /// ignored by UnTouch and by both Add functions, but a nil custom function silences the click.
    /// </summary>
    [Theory]
    [InlineData("buy:GetComponent('Button').Interactable = false", "")]
    [InlineData("buy:GetComponent('Button').Enabled = false", "")]
    [InlineData("local b = buy:GetComponent('Button') b.Interactable = false b.Interactable = true", "click, tips 7")]
    [InlineData("handler:Touch(shop) handler:Touch(buy)", "click, tips 7")]
    [InlineData("handler:UnTouch(shop)", "")]
    [InlineData("handler:UnTouch(nil)", "click, tips 7")]
    [InlineData("open(buy, { onClick = function() note('other') end })", "other, tips 7")]
    [InlineData("open(buy, { onClick = function() note('other') end }) handler:Touch(shop)", "click, tips 7")]
    [InlineData("handler:SetMsgTable({ onClick = function() note('new') end }, me)", "new, tips 7")]
    [InlineData("handler:AddLuaEventHandler(buy, 'onClick', 'pay')", "pay me nil, tips 7")]
    [InlineData("handler:AddLuaEventHandler(buy, 'onClick', 'missing')", "tips 7")]
    [InlineData("handler:AddLuaEventHandler(buy, 'onGuideClick', 'pay')", "pay me down, pay me click, click, tips 7")]
    [InlineData("handler:AddLuaEventHandler(buy, 'onClick', 'pay') handler:UnTouch(buy) handler:Touch(buy)", "click, tips 7")]
    [InlineData("handler:AddLuaEventHandler(nil, 'onClick', 'pay')", "click, tips 7")]
    [InlineData("handler:AddCustomClickEventHandler(buy, function(...) note('own', select('#', ...)) end)", "own 0")]
    [InlineData("handler:UnTouch(buy) handler:AddCustomClickEventHandler(buy, function() note('own') end) handler:Touch(buy)", "own, click, tips 7")]
    [InlineData("handler:AddCustomClickEventHandler(buy, nil)", "")]
    [InlineData("handler:AddCustomClickEventHandler(nil, note)", "click, tips 7")]
    public void ScriptChangesWhatAClickDoes(string change, string calls)
    {
        // The handler is a global so that the script of each case can reach it. The function pay
        // is no event name, so it runs only where AddLuaEventHandler ties it to one.
        Run("""
            handler = open(shop, {
                onClick = function() note('click') end,
                pay = function(self, what) note('pay', self, what) end,
            })
            """);
        // A function added by name takes the place of the one for that event until the control is
        // touched anew; a missing name leaves only the tips. A custom click function gets no
        // arguments and replaces both onClick and the tips, unless it was added while the control
        // was untouched: then it runs before them.
        Assert.Equal("nil", Run(change));
        _panel.Click(0f, 0f);
        Assert.Equal(calls, Heard());
    }

    [Fact]
    public void PanelTicksEachFrame()
    {
        // Unlike onClickObj, which wins over onClick, tickObj must not take the place of tick, or
        // nothing would be noted.
        Run("open(shop, { tick = note, tickObj = error })");
        _panel.Frames(3);
        Assert.Equal("me shop, me shop, me shop", Heard());
    }

    /// <summary>
    /// Arguments are counted with the handler as the first, so the 5 is number three. Touch rejects
    /// nil although UnTouch accepts it, and a destroyed handler gives an error that the script can
    /// catch.
    /// </summary>
    [Theory]
    [InlineData("handler:SetMsgTable({}, 5)", "SetMsgTable #3 must be a table")]
    [InlineData("handler:SetMsgTable(nil, {})", "SetMsgTable #2 must be a table")]
    [InlineData("mtEUIMsgHandler.SetMsgTable(nil, {}, {})", "Lua traceback:")]
    [InlineData("handler:Touch(nil)", "Touch #2 must be GameObject")]
    [InlineData("mtEUIMsgHandler.Touch({}, buy)", "Touch #1 must be GUIMsgHandler obj")]
    [InlineData("handler:Touch(handler)", "Touch #2 must be GameObject")]
    [InlineData("handler:Destroy() handler:UnTouch(buy)", "nullobj call")]
    [InlineData("handler:Destroy() handler:Touch(buy)", "nullobj call")]
    public void MisuseIsNamed(string script, string message)
    {
        Run("handler = open(shop)");
        // When pcall fails, its second result is the message, and the traceback has to be part of
        // that text.
        string? error = Run($"return select(2, pcall(function() {script} end))");
        Assert.Contains(message, error);
        Assert.Contains("stack traceback:", error);
    }

    /// <summary>Controls may outlive their panel, such as those of a bar that several panels share.</summary>
    [Fact]
    public void DestroyedPanelLetsItsTablesGoAndHearsNothingMore()
    {
        // A table with weak keys does not keep them alive, so an entry that remains shows that
        // something still holds the functions, self or own. The block ends the locals' scope, and
        // plain is destroyed before the panel, so its custom function has to be released as well.
        Run("""
            weak = setmetatable({}, { __mode = 'k' })
            do
                local functions, self, own = { onClick = function() note('click') end }, {}, function() end
                weak[functions], weak[self], weak[own] = true, true, true
                panel = GameObject.GameObject('panel')
                handler = panel:AddComponent('EUIMsgHandler')
                handler:SetMsgTable(functions, self)
                handler:Touch(shop)
                handler:AddCustomClickEventHandler(plain, own)
                plain:Destroy()
            end
            panel:Destroy()
            panel, handler = nil
            """);
        _panel.Frames();
        // Lua frees an object with a finalizer only in a cycle after the one that ran it, hence
        // two full collections.
        Run("collectgarbage() collectgarbage()");
        Assert.Equal("nil", Run("return next(weak)"));
        _panel.Click(0f, 0f);
        Assert.Equal("", Heard());
        // The surviving control must forget the dead handler, so that a new one can take it over
        // below.
        Assert.Null(_panel.Find("buy").GetComponent<EUIEventListenner>()!.MsgHandler);
        Run("open(shop)");
        _panel.Click(0f, 0f);
        Assert.EndsWith("onClick buy, tips 7", Heard());
    }

    /// <summary>Without what an input field says each frame while it is selected.</summary>
    private string Heard() => string.Join(", ", _panel.Heard!.Split(", ").Where(call => !call.StartsWith("onUpdateSelected")));

    private string? Run(string script) => _panel.Scripts.Run(script);
}
