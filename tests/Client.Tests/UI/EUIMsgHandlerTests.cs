using Client.Lua;
using Client.UI.Events;
using Engine.Input;

namespace Client.Tests.UI;

public sealed class EUIMsgHandlerTests : IDisposable
{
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
        Run("function ShowCommonTips(id) note('tips', id) end");
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void PressAndClickCallFunctionsInOrder()
    {
        Run("open(shop)");
        _panel.Press(10f, 5f);
        Assert.Equal("onEnter buy, onSelect buy, onDown buy, onGuideClick buy down, onDownDetail buy 0 0 650 365, onInitializePotentialDrag buy", Heard());
        _panel.Release();
        Assert.Equal("onUp buy, onUpDetail buy 0 0 650 365, onGuideClick buy click, onClick buy, tips 7", Heard());
        _panel.Click(200f, 0f);
        Assert.EndsWith("onClick plain", Heard());
    }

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
        Assert.Equal(0, LuaNativeApi.lua_gettop(_panel.Scripts.L));
    }

    [Fact]
    public void ErrorOfAFunctionIsLoggedWithItsTraceback()
    {
        Run("function buyIt() error('sold out') end open(shop, { onClick = function() buyIt() end })");
        _panel.Click(0f, 0f);
        string error = Assert.Single(_panel.Scripts.Errors);
        Assert.Contains("sold out\nstack traceback:", error);
        Assert.Contains("in function 'buyIt'", error);
    }

    private string Heard() => string.Join(", ", _panel.Heard!.Split(", ").Where(call => !call.StartsWith("onUpdateSelected")));

    private string? Run(string script) => _panel.Scripts.Run(script);
}
