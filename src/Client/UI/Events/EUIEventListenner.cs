using Client.Lua;
using Engine.UI.Controls;
using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Tells a panel what happens to one of its controls, as long as the control may be used.</summary>
/// <remarks>It leaves drags and the wheel to whatever lies around the control, such as a scroll view.</remarks>
public class EUIEventListenner : ScriptComponent,
    IPointerClick, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IDeselect, IMove, ISubmit, ICancel
{
    private LuaFunctionRef? _clickFunction;
    private bool _hidesClicks; // from the panel

    /// <summary>The panel that hears of the control.</summary>
    public EUIMsgHandler? MsgHandler { get => field.IfExists(); set => (field, _hidesClicks) = (value, false); }

    /// <summary>The control whose state decides; without one nothing is passed on.</summary>
    public Selectable? CurSelectable { get => field.IfExists(); set; }

    public bool IsBlocked => CurSelectable is not { Enabled: true } control || !control.Interactable;

    public void OnPointerClick(PointerEventData data)
    {
        if (IsBlocked)
            return;
        GameObject control = GameObject; // a function may destroy the panel
        _clickFunction?.Call();
        if (_hidesClicks || MsgHandler is not { } panel)
            return;
        panel.Send(control, "onGuideClick", "click");
        panel.Send(control, "onClick");
        if (control.GetComponent<CommonTips>() is { tips_id: > 0 } tips)
            ScriptFunction.Call("ShowCommonTips", tips.tips_id);
    }

    public void OnPointerDown(PointerEventData data)
    {
        if (IsBlocked || MsgHandler is not { } panel)
            return;
        GameObject control = GameObject;
        panel.Send(control, "onDown");
        panel.Send(control, "onGuideClick", "down");
        panel.Send(control, "onDownDetail", data.Delta.X, data.Delta.Y, data.Position.X, data.Position.Y);
    }

    public void OnPointerUp(PointerEventData data)
    {
        if (IsBlocked || MsgHandler is not { } panel)
            return;
        GameObject control = GameObject;
        panel.Send(control, "onUp");
        panel.Send(control, "onUpDetail", data.Delta.X, data.Delta.Y, data.Position.X, data.Position.Y);
    }

    public void OnPointerEnter(PointerEventData data) => Send("onEnter");

    public void OnPointerExit(PointerEventData data) => Send("onExit");

    public void OnSelect(BaseEventData data) => Send("onSelect");

    public void OnDeselect(BaseEventData data) => Send("onDeSelect");

    public void OnMove(AxisEventData data) => Send("onMove");

    public void OnSubmit(BaseEventData data) => Send("onSubmit");

    public void OnCancel(BaseEventData data) => Send("onCancel");

    /// <summary>From now on a click calls this script function only, until a panel takes the control; without one it does nothing.</summary>
    internal void ReplaceClick(LuaFunctionRef? function)
    {
        this.Hold(ref _clickFunction, function);
        _hidesClicks = true;
    }

    /// <summary>Tells the panel of an event.</summary>
    protected void Send(string eventName, params ReadOnlySpan<ScriptValue> values)
    {
        if (!IsBlocked)
            MsgHandler?.Send(GameObject, eventName, values);
    }
}
