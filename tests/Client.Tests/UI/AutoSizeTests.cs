/*
 * Checks the height that AutoSize gives an element from its children, also when one such element
 * sits inside another. Each test shows a JSON layout in a ScriptedPanel, lets two frames pass and
 * reads the size back through SizeOf. Lua then changes the objects, which it reaches by their
 * names.
 */
using Engine.UI;

namespace Client.Tests.UI;

public sealed class AutoSizeTests : IDisposable
{
    private const string Row = """{ "type": "RectTransform", "SizeDelta": [100, 30] }""";

    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    /// <summary>
    /// The heights add up the children, 20 of padding and 5 for each active child, even one the
    /// layout ignores: 3 * 30 + 15 + 20 = 125, then 95 without the height of c, and 175 when c
    /// prefers 80.
    /// </summary>
    [Theory]
    [InlineData("", 125f)]
    [InlineData(""", { "type": "LayoutElement", "IgnoreLayout": true }""", 95f)]
    [InlineData(""", { "type": "LayoutElement", "PreferredHeight": 80 }""", 175f)]
    public void ElementIsAsHighAsItsChildren(string lastChild, float height)
    {
        _panel.Show($$"""
            { "name": "outer", "components": [{ "type": "RectTransform", "SizeDelta": [300, 10] }, { "type": "AutoSize", "autoHorizontal": false }],
              "children": [{ "name": "inner", "components": [
                { "type": "RectTransform", "SizeDelta": [200, 10] }, { "type": "AutoSize", "autoHorizontal": false },
                { "type": "VerticalLayoutGroup", "Padding": { "Top": 10, "Bottom": 10 }, "Spacing": 5, "ChildControlHeight": false }],
                "children": [
                  { "name": "a", "components": [{{Row}}] }, { "name": "b", "components": [{{Row}}] },
                  { "name": "off", "active": false, "components": [{{Row}}] }, { "name": "c", "components": [{{Row}}{{lastChild}}] }] }] }
            """);
        _panel.Frames(2);
        Assert.Equal(new(200f, height), SizeOf("inner"));
        Assert.Equal(new(300f, height), SizeOf("outer"));

        _panel.Scripts.Run("a:SetActive(false)");
        _panel.Frames(2);
        // Hiding a takes away its 30 and one spacing of 5, and the outer element has to follow the
        // inner one.
        Assert.Equal(height - 35f, SizeOf("outer").Y);
    }

    [Fact]
    public void ElementsThatFollowEachOtherInACircleAreSizedOnce()
    {
        _panel.Show($$"""{ "name": "alone", "components": [{{Row}}, { "type": "AutoSize" }] }""");
        _panel.Frames(2);
        // The element becomes its own parent, so an update handed on to the parent would come back
        // without end if nothing stopped it.
        _panel.Scripts.Run("local size = alone:GetComponent('AutoSize'); size.parentAutoSize = size; size:UpdateSize()");
        Assert.Equal(new(100f, 30f), SizeOf("alone"));
    }

    private Vector2 SizeOf(string name) => ((RectTransform)_panel.Find(name).Transform).Rect.Size;
}
