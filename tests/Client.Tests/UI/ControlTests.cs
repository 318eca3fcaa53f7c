/*
 * Drives buttons, toggles, sounds, input fields and scroll views the way a player or a script
 * would. A test shows a JSON layout in a ScriptedPanel, feeds it pointer moves or Lua, and
 * compares what arrived. Lua calls note, and its calls gather in Heard, joined by commas; reading
 * Heard empties it, so each assertion covers only what happened since the last read. Run gives the
 * script's result as text, "nil" if it returns nothing. Positions count from the middle of the
 * screen, where Show puts its element.
 */
using Client.Lua;
using Client.UI.Controls;
using Client.UI.Events;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.Tests.UI;

public sealed class ControlTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so layouts, Lua globals and
    /// noted calls do not carry over.
    /// </summary>
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void ButtonTellsClicksDoubleClicksAndLongPressesApart()
    {
        Show("""{ "type": "ButtonEx", "onLongContinue": true }""");
        Run("""
            local it = button:GetComponent('ButtonEx')
            for _, name in ipairs { 'onClick', 'onDoubleClick', 'onLongClick', 'onDown', 'onUp', 'onEnter', 'onExit' } do
                button:AddEngineEventListener(it[name], function() note(name) end)
            end
            """);
        _panel.Click(0f, 0f);
        Assert.Equal("onEnter, onDown, onUp", _panel.Heard);
        // A click is held back while a second one could still turn it into a double click: nothing
        // after nine frames, onClick by the twelfth.
        _panel.Frames(9);
        Assert.Equal("", _panel.Heard);
        _panel.Frames(3);
        Assert.Equal("onClick", _panel.Heard);

        // This pause keeps the earlier click from pairing with the next two.
        _panel.Frames(20);
        _panel.Click(0f, 0f);
        _panel.Click(0f, 0f);
        _panel.Frames(15);
        Assert.Equal("onDown, onUp, onDown, onUp, onDoubleClick", _panel.Heard);

        _panel.Press(0f, 0f);
        // Because onLongContinue is set, holding on repeats onLongClick: 160 frames are enough for
        // two of them.
        _panel.Frames(160);
        Assert.Equal("onDown, onLongClick, onLongClick", _panel.Heard);
        _panel.Release();
        _panel.Frames(100);
        // The button reaches only 50 to each side, so this move leaves it; the click after the
        // long press still counts.
        _panel.MoveTo(300f, 0f);
        Assert.Equal("onUp, onClick, onExit", _panel.Heard);

        // The pointer is outside by now, so the next click enters first; entering is still
        // reported while presses and clicks are not.
        Run("button:GetComponent('ButtonEx').Interactable = false");
        _panel.Click(0f, 0f);
        _panel.Frames(15);
        Assert.Equal("onEnter", _panel.Heard);
    }

    [Fact]
    public void ButtonHasAText()
    {
        Show("""{ "type": "ButtonEx" }""");
        // With no Text below the button the written text has nowhere to go, and reading it gives
        // nil.
        Assert.Equal("nil", Run("button:GetComponent('ButtonEx').text = 'Go'; return button:GetComponent('ButtonEx').text"));
        GameObject label = new("label", typeof(Text));
        label.Transform.SetParent(_panel.Find("button").Transform);
        Assert.Equal("Go", Run("button:GetComponent('ButtonEx').text = 'Go'; return button:GetComponent('ButtonEx').text"));
    }

    [Fact]
    public void ButtonSwellsWhilePressedAndGoesBack()
    {
        Show("""{ "type": "Button" }, { "type": "ButtonScale", "pressed": [2, 2, 2] }""");
        Transform button = _panel.Find("button").Transform;
        _panel.Press(0f, 0f);
        _panel.Frames(20);
        Assert.Equal(2f, button.LocalScale.X, 3);
        // A copy made during a press has to start at the resting size, or it would stay swollen
        // with nobody pressing it.
        Assert.Equal(1f, button.GameObject.Clone().Transform.LocalScale.X);
        _panel.Release();
        _panel.Frames(5);
        Assert.InRange(button.LocalScale.X, 1.1f, 1.9f);
        // Switched off on its way back, the effect must restore the resting size and not leave the
        // button somewhere between 1 and 2.
        button.GetComponent<ButtonScale>()!.Enabled = false;
        _panel.Frames(2);
        Assert.Equal(1f, button.LocalScale.X);
        button.GetComponent<ButtonScale>()!.Enabled = true;
        _panel.Press(0f, 0f);
        _panel.Release();
        _panel.Frames(20);
        // Once the effect is at rest, a scale set from elsewhere belongs to the button, and a copy
        // must keep it instead of falling back to 1.
        button.LocalScale = new(3f);
        Assert.Equal(3f, button.GameObject.Clone().Transform.LocalScale.X);
    }

    [Theory]
    [InlineData("PointerDown", "true", "true")]
    [InlineData("Click", "false", "true")]
    public void ToggleFlipsWhenItIsToldTo(string kind, string pressed, string released)
    {
        Show($$"""{ "type": "ToggleExt", "toggleEventType": "{{kind}}" }""");
        Run("open(button, { onBoolValueChanged = note })");
        _panel.Press(0f, 0f);
        Assert.Equal(pressed, Run("return button:GetComponent('ToggleExt').isOn"));
        _panel.Release();
        Assert.Equal(released, Run("return button:GetComponent('ToggleExt').isOn"));
        // One report per press and release: a toggle that flips on PointerDown must not flip again
        // when the click completes.
        Assert.Equal("me button true", _panel.Heard);
    }

    /// <summary>
    /// Switching two on reports one's loss first. Switching off the only active toggle is refused
    /// and reported as true again, unless allowSwitchOff is set. SetAllTogglesOff gets past that
    /// rule and leaves the flag false. A toggle that is on when it rejoins the group switches off
    /// the one that took its place.
    /// </summary>
    [Theory]
    [InlineData("one.isOn = true; two.isOn = true", "one true, one false, two true")]
    [InlineData("one.isOn = true; one.isOn = false", "one true, one true")]
    [InlineData("group.allowSwitchOff = true; one.isOn = true; one.isOn = false", "one true, one false")]
    [InlineData("one.isOn = true; group:SetAllTogglesOff(); note(group.allowSwitchOff, group:AnyTogglesOn())", "one true, one false, false false")]
    [InlineData("one.isOn = true; note(#group:ActiveToggles(), group:ActiveToggles()[1] == one)", "one true, 1 true")]
    [InlineData("one.isOn = true; one.group = nil; two.isOn = true; one.group = group", "one true, two true, two false")]
    [InlineData("note((select(2, pcall(group.NotifyToggleOn, group, free)):match('Toggle free.-group')))", "Toggle free (ToggleExt) is not part of ToggleGroup group")]
    public void OneToggleOfAGroupIsOn(string script, string calls)
    {
        _panel.Show("""
            { "name": "group", "components": [{ "type": "ToggleGroupExt", "id": "group" }],
              "children": [
                { "name": "one", "components": [{ "type": "ToggleExt", "group": "#group" }] },
                { "name": "two", "components": [{ "type": "ToggleExt", "group": "#group" }] },
                { "name": "free", "components": [{ "type": "ToggleExt" }] }] }
            """);
        // The handler is opened while group still names the object; the next lines rebind the
        // names to components. The toggle free lies below the group object but has no group set,
        // so it is not a member.
        Run("""
            open(group, { onBoolValueChanged = function(self, name, on) note(name, on) end })
            group = group:GetComponent('ToggleGroupExt')
            one, two, free = one:GetComponent('ToggleExt'), two:GetComponent('ToggleExt'), free:GetComponent('ToggleExt')
            """);
        Assert.Equal("nil", Run(script));
        Assert.Equal(calls, _panel.Heard);
    }

    [Fact]
    public void AnimationThatHidesTheMarkSwitchesTheToggle()
    {
        _panel.Show("""
            { "name": "toggle", "components": [{ "type": "RectTransform" }, { "type": "ToggleExt", "graphic": "#mark", "isOn": true }],
              "children": [{ "name": "mark", "components": [{ "type": "RectTransform" }, { "type": "Image", "id": "mark" }] }] }
            """);
        Run("open(toggle, { onBoolValueChanged = note })");
        ToggleExt toggle = _panel.Find("toggle").GetComponent<ToggleExt>()!;
        toggle.OnAnimationApplied();
        Assert.True(toggle.isOn);
        // An animation can make the mark invisible without touching the toggle. The toggle then
        // has to follow its mark and report the change like any other.
        toggle.graphic!.RenderedAlpha = 0f;
        toggle.OnAnimationApplied();
        Assert.Equal((false, "me toggle false"), (toggle.isOn, _panel.Heard));
        toggle.isOn = true; // its mark only begins to show
        toggle.OnAnimationApplied();
        Assert.True(toggle.isOn);
    }

    [Fact]
    public void ToggleShowsSomeObjectsAndHidesOthers()
    {
        // At first a is inactive and b active, against what IsOn asks for, so the objects must be
        // set when the layout is shown and not only on a change. The null entry has to be skipped.
        _panel.Show("""
            { "name": "tabs", "components": [{ "type": "Toggle", "IsOn": true }, { "type": "EUIToggleObjects", "activate": ["#a", null], "deactivate": ["#b"] }],
              "children": [{ "name": "a", "id": "a", "active": false }, { "name": "b", "id": "b" }] }
            """);
        Assert.Equal("true false", Run("return tostring(a.ActiveSelf) .. ' ' .. tostring(b.ActiveSelf)"));
        Run("tabs:GetComponent('Toggle').IsOn = false");
        Assert.Equal("false true", Run("return tostring(a.ActiveSelf) .. ' ' .. tostring(b.ActiveSelf)"));
    }

    /// <summary>
    /// EUIPlaySound plays yx_anniudianji both for an empty name and for sound_dianji, while
    /// EUIPlaySound_PX falls back to sound_dianji. Other names are played as given. A click must
    /// not set off the Call and Disable triggers.
    /// </summary>
    [Theory]
    [InlineData("EUIPlaySound", "", "Click", "yx_anniudianji")]
    [InlineData("EUIPlaySound", "sound_dianji", "PointerUp", "yx_anniudianji")]
    [InlineData("EUIPlaySound", "bell", "PointerDown", "bell")]
    [InlineData("EUIPlaySound_PX", "", "Click", "sound_dianji")]
    [InlineData("EUIPlaySound_PX", "bell", "Call", "")]
    [InlineData("EUIPlaySound_PX", "bell", "Disable", "")]
    public void ControlAsksForItsSound(string type, string name, string trigger, string played)
    {
        Run("function PlayUISound(name) note(name) end");
        GameObject button = Show($$"""{ "type": "{{type}}", "audioName": "{{name}}", "trigger": "{{trigger}}" }""");
        _panel.Click(0f, 0f);
        Assert.Equal(played, _panel.Heard);
        // A control that cannot be used makes no sound when clicked, yet switching its object off
        // below still plays the Disable sound.
        button.GetComponent<Selectable>()!.Interactable = false;
        _panel.Click(0f, 0f);
        Assert.Equal("", _panel.Heard);
        button.SetActive(false);
        Assert.Equal(trigger == "Disable" ? "bell" : "", _panel.Heard);
    }

    [Fact]
    public void TriggersTellScripts()
    {
        string[] kinds = ["PointerEnter", "PointerDown", "PointerUp", "PointerClick", "PointerExit", "BeginDrag", "Drag", "EndDrag", "InitializePotentialDrag", "Select", "Deselect"];
        Show("""{ "type": "Selectable" }, """ + string.Join(", ", kinds.Select(kind => $$"""{ "type": "{{kind}}Trigger" }""")));
        foreach (string kind in kinds)
            Assert.Equal("nil", Run($"button:AddEngineEventListener(button:GetComponent('{kind}Trigger').onTrigger, function(data) note('{kind}') end)"));
        _panel.Press(0f, 0f);
        _panel.MoveTo(20f, 0f);
        _panel.Release();
        // The move to 20 stayed on the button, so the release still counted as a click despite the
        // drag. This click at 400 misses the button, which brings PointerExit and Deselect.
        _panel.Click(400f, 0f);
        Assert.Equal("PointerEnter, Select, PointerDown, InitializePotentialDrag, BeginDrag, Drag, PointerUp, PointerClick, EndDrag, PointerExit, Deselect",
            _panel.Heard);
    }

    [Fact]
    public void InputFieldReportsItsTextOnce()
    {
        GameObject field = Show("""{ "type": "InputField" }, { "type": "InputFieldExtend" }""");
        // GetGlobal leaves the function on top of the Lua stack, where index -1 picks it up on the
        // next line.
        LuaNativeApi.GetGlobal(_panel.Scripts.L, "note");
        field.GetComponent<InputFieldExtend>()!.RegisterCommitCallback(LuaFunctionRef.FromArgument(_panel.Scripts.L, -1));
        field.GetComponent<InputField>()!.OnEndEdit.Invoke("Li");
        field.GetComponent<InputField>()!.OnEndEdit.Invoke("Wang");
        // The callback serves one commit only. The pattern ends at Li, so a second call with Wang
        // would break the match.
        Assert.Matches("^userdata: .* Li$", _panel.Heard);
    }

    /// <summary>An object that is switched off in the middle of a drag must not stay deaf, nor its view held.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ScrollViewIsDraggedByWhatIsInIt(bool switchesOff)
    {
        _panel.Show("""
            { "name": "view", "components": [{ "type": "RectTransform", "SizeDelta": [200, 200] }, { "type": "ScrollRect", "Content": "#list" }],
              "children": [{ "name": "list", "components": [{ "type": "RectTransform", "id": "list", "SizeDelta": [400, 400] }],
                "children": [{ "name": "item", "components": [{ "type": "RectTransform" }, { "type": "Image" }, { "type": "GDragEventDispatcher" }] }] }] }
            """);
        GameObject item = _panel.Find("item");
        ScrollRect view = _panel.Find("view").GetComponent<ScrollRect>()!;
        _panel.Press(0f, 0f);
        _panel.MoveTo(20f, 0f);
        _panel.MoveTo(50f, 0f);
        // The first move only starts the drag, so the content has moved by 50 - 20 = 30.
        Assert.Equal(30f, view.Content!.AnchoredPosition.X, 1);
        Assert.False(item.GetComponent<Image>()!.RaycastTarget);
        // The dragged image lets pointer rays through for the time being; a copy made meanwhile
        // must not inherit that, as no drag will end on it.
        Assert.True(item.Clone().GetComponent<Image>()!.RaycastTarget);
        // Both ways out of the drag, release and switching off, must restore the raycast target
        // and let go of the view.
        if (switchesOff)
            item.SetActive(false);
        else
            _panel.Release();
        Assert.True(item.GetComponent<Image>()!.RaycastTarget);
        Assert.False(view.IsDragging);
    }

    [Fact]
    public void SceneGetsOneEventSystemAtMost()
    {
        new GameObject("checker", typeof(EventSystemChecker));
        _panel.Frames();
        // DestroyNow removes the event system at once, so the next checkers start with none.
        Assert.Single(GameObject.FindAll<EventSystem>()).GameObject.DestroyNow();
        // Two checkers start in the same frame and must still end up with a single event system
        // between them.
        new GameObject("checker", typeof(EventSystemChecker));
        new GameObject("checker", typeof(EventSystemChecker));
        _panel.Frames();
        Assert.Equal("EventSystem", Assert.Single(GameObject.FindAll<EventSystem>()).Name);
    }

    /// <summary>Shows an element of 100 x 100 in the middle of the screen.</summary>
    private GameObject Show(string components) => _panel.Show($$"""
        { "name": "button", "components": [{ "type": "RectTransform", "SizeDelta": [100, 100] }, { "type": "Image" }, {{components}}] }
        """);

    private string? Run(string script) => _panel.Scripts.Run(script);
}
