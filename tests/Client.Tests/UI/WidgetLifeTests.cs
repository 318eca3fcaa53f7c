/*
 * Puts the concrete script components of the Client.UI namespaces through cloning, hiding and
 * destruction while a press is held on them. Reflection supplies the type names, and the one test
 * builds a bare widget for each. Drag leaves the finger down, so every change of state after it
 * meets an unfinished gesture until Release ends it.
 */
using Client.UI;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.Tests.UI;

public sealed class WidgetLifeTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    /// <summary>
    /// A new component is tested without being listed here, as long as its namespace starts with
    /// Client.UI and it isn't abstract. Full names are passed because the test looks the type up
    /// again by name.
    /// </summary>
    public static TheoryData<string> Widgets =>
    [
        .. typeof(GUIRoot).Assembly.GetTypes()
            .Where(type => type.Namespace?.StartsWith("Client.UI") == true && type.IsSubclassOf(typeof(ScriptComponent)) && !type.IsAbstract)
            .Select(type => type.FullName!)
            .Order(),
    ];

    public void Dispose() => _panel.Dispose();

    /// <summary>Panels close while things move on them and fingers lie on them.</summary>
    [Theory, MemberData(nameof(Widgets))]
    public void WidgetIsClonedHiddenAndDestroyedInTheMiddleOfItsMotion(string name)
    {
        Type type = typeof(GUIRoot).Assembly.GetType(name)!;
        GameObject widget = new("widget", typeof(RectTransform), typeof(CanvasGroup));
        widget.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        if (!type.IsSubclassOf(typeof(Graphic)))
            widget.AddComponent<Image>();
        if (!type.IsSubclassOf(typeof(Selectable)))
            widget.AddComponent<Slider>();
        widget.AddComponent(type);
        Drag();
        GameObject clone = widget.Clone(_panel.Canvas.Transform);
        _panel.Frames(2);
        widget.SetActive(false);
        _panel.Frames(2);
        widget.SetActive(true);
        _panel.Release();
        Drag();
        widget.Destroy();
        _panel.Frames(2);
        _panel.Release();
        Drag();
        // The clone goes at once, while the widget above went through Destroy, so both ways of
        // removal are tried during a drag.
        clone.DestroyNow();
        _panel.Frames(2);
        _panel.Release();
        Assert.DoesNotContain(_panel.Scripts.Errors, message => message.Contains("Exception")); // others say what the bare widget lacks

        void Drag()
        {
            _panel.Frames();
            _panel.Press(0f, 0f);
            _panel.MoveTo(20f, 5f);
            _panel.MoveTo(30f, 10f);
        }
    }
}
