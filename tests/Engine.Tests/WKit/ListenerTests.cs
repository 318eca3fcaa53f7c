/*
 * Checks which control gets the pointer's input and in what order its events come. AddControl
 * builds a widget with a collider and a WKListener whose handlers write to the shared list _calls,
 * and PointerReceiver writes there too when it is called by method name. A test feeds moves,
 * presses and releases through the toolkit and compares the list, often only its last entry, since
 * earlier input stays in it.
 */
using Engine.Collisions;
using Engine.Input;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.Tests.WKit;

public sealed class ListenerTests : IDisposable
{
    private readonly Toolkit _toolkit = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _toolkit.Dispose();

    [Fact]
    public void ControlAndItsComponentsHearOfAClick()
    {
        WKTexture button = AddControl("a", 0f, 0f, 100);
        button.GameObject.AddComponent<PointerReceiver>().Calls = _calls;
        _toolkit.Click(Toolkit.Middle);
        // The listener hears of a press or click before the other component does. Hovering shows
        // up only through the receiver, as AddControl subscribes to nothing for it.
        Assert.Equal(["OnHover True", "a press True", "OnPress True", "a press False", "OnPress False", "a click", "OnClick"], _calls);
        Assert.True(WKEventCamera.IsHighlighted(button.GameObject));
        // The control reaches 50 to each side of the middle, so 60 is outside.
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(60f, 0f)));
        Assert.Equal("OnHover False", _calls[^1]);
    }

    [Fact]
    public void ControlThatIsSeenOnTopTakesThePress()
    {
        WKTexture back = AddControl("back", 0f, 0f, 300), front = AddControl("front", 0f, 0f, 100, depth: 1);
        front.Transform.LocalPosition = new(0f, 0f, 100f); // further away, which doesn't matter
        _toolkit.Click(Toolkit.Middle);
        Assert.Equal("front click", _calls[^1]);
        back.Depth = 2;
        _toolkit.Frames();
        _toolkit.Click(Toolkit.Middle);
        Assert.Equal("back click", _calls[^1]);
        WKPanel popup = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        // The depth of the panel outranks those of the widgets: the popup's control has depth 0
        // and still wins over the back one with 2.
        popup.Depth = 1;
        AddControl("popup", 0f, 0f, 50, depth: 0, popup.Transform);
        _toolkit.Frames();
        _toolkit.Click(Toolkit.Middle);
        Assert.Equal("popup click", _calls[^1]);
    }

    [Fact]
    public void ControlThatItsPanelCutsOffIsNotHit()
    {
        WKPanel panel = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        (panel.Clipping, panel.BaseClipRegion) = (WKClipping.Soft, new(0f, 0f, 100f, 100f));
        AddControl("row", 0f, 0f, 300, depth: 0, panel.Transform);
        _toolkit.Click(Toolkit.Middle + new Vector2(60f, 0f));
        Assert.Empty(_calls);
        _toolkit.Click(Toolkit.Middle + new Vector2(40f, 0f));
        Assert.Equal("row click", _calls[^1]);
    }

    [Fact]
    public void DragIsNoClickAndTellsWhatItCrosses()
    {
        AddControl("thing", 0f, 0f, 100);
        AddControl("place", 200f, 0f, 100);
        _toolkit.Press(Toolkit.Middle);
        // The first move both starts the drag and is reported by it. Offsets are the steps from
        // the last position: 20, then 200 - 20 = 180, then -200.
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(20f, 0f)));
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(200f, 0f)));
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle));
        _toolkit.Feed(InputEvent.MouseUp(0));
        Assert.Equal(
        [
            "thing press True", "thing dragstart", "thing drag <20, 0>", "thing drag <180, 0>", "place dragover thing",
            "thing drag <-200, 0>", "place dragout thing", "thing press False", "thing dragend",
        ], _calls);
    }

    [Fact]
    public void LongPressBeginsAfterAWhileAndEndsWithTheRelease()
    {
        AddControl("a", 0f, 0f, 100);
        _toolkit.Press(Toolkit.Middle);
        _toolkit.Frames(40);
        Assert.Equal("a longpress True", _calls[^1]);
        _toolkit.Feed(InputEvent.MouseUp(0));
        // Other events of the release may come after this one, so its position in the list is left
        // open.
        Assert.Contains("a longpress False", _calls);
        _toolkit.Click(Toolkit.Middle);
        // The quick click must not add a second end, as no long press had begun.
        Assert.Single(_calls, "a longpress False");
    }

    /// <summary>
    /// Makes a widget with a collider of the same size, so that what is seen is what can be hit.
    /// The frame at the end brings the control into its panel before any input arrives.
    /// </summary>
    private WKTexture AddControl(string name, float x, float y, int size, int depth = 0, Transform? parent = null)
    {
        WKTexture control = _toolkit.AddArea(x, y, size, size, depth, parent);
        control.Name = name;
        control.GameObject.AddComponent<BoxCollider>().Size = new(size, size, 0f);
        WKListener listener = control.GameObject.AddComponent<WKListener>();
        listener.Click += it => _calls.Add($"{it.Name} click");
        listener.Press += (it, isPressed) => _calls.Add($"{it.Name} press {isPressed}");
        listener.LongPress += (it, isPressed) => _calls.Add($"{it.Name} longpress {isPressed}");
        listener.DragStart += it => _calls.Add($"{it.Name} dragstart");
        listener.Drag += (it, offset) => _calls.Add($"{it.Name} drag {offset}");
        listener.DragOver += (it, other) => _calls.Add($"{it.Name} dragover {other.Name}");
        listener.DragOut += (it, other) => _calls.Add($"{it.Name} dragout {other.Name}");
        listener.DragEnd += it => _calls.Add($"{it.Name} dragend");
        _toolkit.Frames();
        return control;
    }

    private sealed class PointerReceiver : ScriptComponent
    {
        /// <summary>
        /// Has to be set right after the component is added, before any input reaches it.
        /// </summary>
        public List<string> Calls = null!;

        public void OnClick() => Calls.Add("OnClick");

        public void OnPress(bool isPressed) => Calls.Add($"OnPress {isPressed}");

        public void OnHover(bool isOver) => Calls.Add($"OnHover {isOver}");
    }
}
