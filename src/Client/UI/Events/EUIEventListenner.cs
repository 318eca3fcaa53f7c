using Client.Lua;
using Engine.UI.Controls;
using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Passes on what happens to a control, as long as the control may be used.</summary>
/// <remarks>It leaves drags and the wheel to whatever lies around the control, such as a scroll view.</remarks>
public class EUIEventListenner : ScriptComponent,
    IPointerClick, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IDeselect, IMove, ISubmit, ICancel
{
    public ControlEventHandler? onClick;
    public ControlEventHandler? onDown;
    public ControlEventHandler? onUp;
    public PointerDetailHandler? onDownDetail;
    public PointerDetailHandler? onUpDetail;
    public PointerDetailHandler? onDrag;
    public ControlEventHandler? onExit;
    public ControlEventHandler? onDrop;
    public ControlEventHandler? onSelect;
    public ControlEventHandler? onDeSelect;
    public ControlEventHandler? onMove;
    public PointerDetailHandler? onBeginDrag;
    public PointerDetailHandler? onEndDrag;
    public ControlEventHandler? onEnter;
    public ControlEventHandler? onSubmit;
    public ControlEventHandler? onScroll;
    public ControlEventHandler? onCancel;
    public ControlEventHandler? onUpdateSelected;
    public ControlEventHandler? onInitializePotentialDrag;

    private EUIMsgHandler? _msgHandler;
    private Selectable? _curSelectable;
    private LuaFunctionRef? _clickFunction;

    /// <summary>The panel that hears of the control.</summary>
    public EUIMsgHandler? MsgHandler
    {
        get => _msgHandler.Exists() ? _msgHandler : null;
        set => _msgHandler = value;
    }

    /// <summary>The control whose state decides; without one nothing is passed on.</summary>
    public Selectable? CurSelectable
    {
        get => _curSelectable.Exists() ? _curSelectable : null;
        set => _curSelectable = value;
    }

    public bool IsBlocked => CurSelectable is not { Enabled: true } control || !control.IsInteractable();

    public void OnPointerClick(PointerEventData data) => Send(onClick);

    public void OnPointerDown(PointerEventData data)
    {
        if (IsBlocked)
            return;
        GameObject control = GameObject;
        onDown?.Invoke(control);
        onDownDetail?.Invoke(control, data.Delta, data.Position);
    }

    public void OnPointerUp(PointerEventData data)
    {
        if (IsBlocked)
            return;
        GameObject control = GameObject;
        onUp?.Invoke(control);
        onUpDetail?.Invoke(control, data.Delta, data.Position);
    }

    public void OnPointerEnter(PointerEventData data) => Send(onEnter);

    public void OnPointerExit(PointerEventData data) => Send(onExit);

    public void OnSelect(BaseEventData data) => Send(onSelect);

    public void OnDeselect(BaseEventData data) => Send(onDeSelect);

    public void OnMove(AxisEventData data) => Send(onMove);

    public void OnSubmit(BaseEventData data) => Send(onSubmit);

    public void OnCancel(BaseEventData data) => Send(onCancel);

    /// <summary>From now on a click calls this script function only; without one it does nothing.</summary>
    internal void ReplaceClick(LuaFunctionRef? function)
    {
        this.Hold(ref _clickFunction, function);
        onClick = _ => function?.Call();
    }

    protected void Send(ControlEventHandler? listeners)
    {
        if (!IsBlocked)
            listeners?.Invoke(GameObject);
    }

    protected void Send(PointerDetailHandler? listeners, PointerEventData data)
    {
        if (!IsBlocked)
            listeners?.Invoke(GameObject, data.Delta, data.Position);
    }
}
