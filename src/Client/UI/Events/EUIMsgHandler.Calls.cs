/*
 * Turns control events into calls of script functions. Each On... method fixes the event's script
 * name and the order of its values, then hands both to Send. Send looks first for a function
 * registered for that one control, then for the panel's function that takes the object, and last
 * for the one that takes the object's name. Once the panel is released, events call nothing and
 * the control is unsubscribed instead.
 */
using Client.Lua;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>The events under the names that scripts know, and how their functions are called.</summary>
public sealed partial class EUIMsgHandler
{
    /// <summary>The name with which a function asks for the control itself, by event.</summary>
    private static readonly Dictionary<string, string> ObjectForms = [];

    /// <summary>
    /// One click makes up to three calls, in this order: the guide event, the click itself, then
    /// the tip.
    /// </summary>
    private void OnClick(GameObject control)
    {
        Send(control, "onGuideClick", "click");
        Send(control, "onClick");
        ShowTips(control);
    }

    /// <summary>
    /// Here the guide event comes after the plain one, the reverse of a click; its value "down"
    /// tells the two apart.
    /// </summary>
    private void OnDown(GameObject control)
    {
        Send(control, "onDown");
        Send(control, "onGuideClick", "down");
    }

    private void OnUp(GameObject control) => Send(control, "onUp");

    private void OnDownDetail(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onDownDetail", movement, position);

    private void OnUpDetail(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onUpDetail", movement, position);

    private void OnEnter(GameObject control) => Send(control, "onEnter");

    private void OnExit(GameObject control) => Send(control, "onExit");

    private void OnInitializePotentialDrag(GameObject control) => Send(control, "onInitializePotentialDrag");

    private void OnBeginDrag(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onBeginDrag", movement, position);

    private void OnDrag(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onDrag", movement, position);

    private void OnEndDrag(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onEndDrag", movement, position);

    private void OnDrop(GameObject control) => Send(control, "onDrop");

    private void OnScroll(GameObject control) => Send(control, "onScroll");

    private void OnSelect(GameObject control) => Send(control, "onSelect");

    private void OnDeSelect(GameObject control) => Send(control, "onDeSelect");

    private void OnUpdateSelected(GameObject control) => Send(control, "onUpdateSelected");

    private void OnMove(GameObject control) => Send(control, "onMove");

    private void OnSubmit(GameObject control) => Send(control, "onSubmit");

    private void OnCancel(GameObject control) => Send(control, "onCancel");

    private void OnStrValueChanged(GameObject control, string text) => Send(control, "onStrValueChanged", text);

    private void OnEditEnd(GameObject control, string text) => Send(control, "onEditEnd", text);

    private void OnBoolValueChanged(GameObject control, bool isOn)
        => Send(control, "onBoolValueChanged", isOn);

    private void OnFloatValueChanged(GameObject control, float value)
        => Send(control, "onFloatValueChanged", value);

    private void OnIntValueChanged(GameObject control, int index)
        => Send(control, "onIntValueChanged", index);

    private void OnRectValueChanged(GameObject control, Vector2 position)
        => Send(control, "onRectValueChanged", position.X, position.Y);

    /// <summary>
    /// The tween component arrives in place of a control, so its object stands in as the control.
    /// </summary>
    private void OnPlayTweenFinish(WKPlayTween tweens) => Send(tweens.GameObject, "onPlayTweenFinish");

    /// <summary>Shows the tip of a control that has one, whether the panel's script listens or not.</summary>
    private void ShowTips(GameObject control)
    {
        // The release is checked again because the click functions have already run and may have
        // released the panel. An id of 0 or less shows nothing.
        if (_isReleased || control.GetComponent<CommonTips>() is not { tips_id: > 0 } tips)
            return;
        ScriptFunction.Call("ShowCommonTips", tips.tips_id);
    }

    /// <summary>
    /// Scripts get four plain numbers instead of two vectors: movement first, then position.
    /// </summary>
    private void Send(GameObject control, string eventName, Vector2 movement, Vector2 position)
        => Send(control, eventName, movement.X, movement.Y, position.X, position.Y);

    /// <summary>Calls the script's function for an event, if it has one.</summary>
    private void Send(GameObject control, string eventName, params ReadOnlySpan<ScriptValue> values)
    {
        if (_isReleased)
        {
            Unsubscribe(control); // it has outlived this panel
            return;
        }
        // A function registered for this control gets the values only, without the control. The
        // event ends here even if the call fails, so the panel's general functions don't hear of
        // it.
        if (_luaEventHandlers.TryGetValue(control, out Dictionary<string, string>? names) && names.TryGetValue(eventName, out string? name))
        {
            _scripts.TryCall(name, values);
            return;
        }
        // The joined name is built once per event and then reused, so frequent events such as
        // drags don't create a new string each time.
        if (!ObjectForms.TryGetValue(eventName, out string? objectForm))
            ObjectForms.Add(eventName, objectForm = eventName + "Obj");
        // For a click on an object named "Close", this tries "onClickObj" with the object, and
        // only if that fails "onClick" with the text "Close".
        if (!_scripts.TryCall(objectForm, [control], values))
            _scripts.TryCall(eventName, [control.Name], values);
    }
}
