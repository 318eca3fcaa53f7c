using Client.Lua;
using Client.UI.Toolkit;
using Engine.Collisions;
using Engine.Input;
using Engine.WKit.Controls;
using Engine.WKit.Events;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Lets the script of a toolkit panel hear what happens to its controls, as <see cref="EUIMsgHandler"/> does for canvases.</summary>
public sealed class GUIMsgHandler : ScriptComponent, IPanelMsgHandler
{
    private readonly ScriptTable _scripts = new();
    private bool _hasTick;

    /// <summary>Takes over registry references to the table of functions and to the table that they get.</summary>
    public void setMsgTable(int messageTableRef, int selfTableRef)
    {
        _scripts.Set(messageTableRef, selfTableRef);
        _hasTick = _scripts.Has("tick");
    }

    /// <summary>Listens to all controls under an object that are there now. Those of another panel move to this one.</summary>
    public void Touch(GameObject root)
    {
        foreach (GameObject control in ControlsUnder(root))
        {
            GUITouch touch = control.GetOrAddComponent<GUITouch>();
            touch.msgHandler?.Unbind(control);
            touch.msgHandler = this;
            Bind(control);
        }
    }

    /// <summary>No panel listens any more to the controls under an object.</summary>
    public void UnTouch(GameObject? root)
    {
        if (root is null)
            return;
        foreach (GameObject control in ControlsUnder(root))
        {
            if (control.GetComponent<GUITouch>() is not { } touch)
                continue;
            touch.msgHandler?.Unbind(control);
            touch.msgHandler = null;
        }
    }

    public override void OnFrame()
    {
        if (_hasTick)
            _scripts.TryCall("tick", GameObject.Name);
    }

    /// <remarks>Not left to the destroy callback, which objects that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        _scripts.Release();
        base.ReleaseResources();
    }

    private static IEnumerable<GameObject> ControlsUnder(GameObject root) => root.GetComponentsInChildren<Component>(includeInactive: true)
        .Where(component => component is BoxCollider or WKProgressBar or WKSpringPanel or WKPlayTween)
        .Select(component => component.GameObject)
        .Distinct();

    private void Bind(GameObject control)
    {
        WKListener pointer = control.GetOrAddComponent<WKListener>();
        pointer.Click += OnClick;
        pointer.DoubleClick += OnDoubleClick;
        pointer.Press += OnPress;
        pointer.LongPress += OnLongPress;
        pointer.Key += OnKey;
        pointer.DragStart += OnDragStart;
        pointer.Drag += OnDrag;
        pointer.DragOver += OnDragOver;
        pointer.DragOut += OnDragOut;
        pointer.DragEnd += OnDragEnd;
        GUIKeyInputDeliver values = control.GetOrAddComponent<GUIKeyInputDeliver>();
        values.OnSubmitHandle += OnSubmit;
        values.OnChangeHandle += OnTextChange;
        values.OnToggleHandle += OnToggle;
        values.OnToggleExHandle += OnToggle;
        values.OnProgressBarHandle += OnScroll;
        values.OnPopupListHandle += OnSelect;
        values.OnSpringPanelHandle += OnSpringFinish;
        values.OnTweenerHandle += OnTweenerFinish;
        values.OnPlayTweenHandle += OnPlayTweenFinish;
    }

    private void Unbind(GameObject control)
    {
        if (control.GetComponent<WKListener>() is { } pointer)
        {
            pointer.Click -= OnClick;
            pointer.DoubleClick -= OnDoubleClick;
            pointer.Press -= OnPress;
            pointer.LongPress -= OnLongPress;
            pointer.Key -= OnKey;
            pointer.DragStart -= OnDragStart;
            pointer.Drag -= OnDrag;
            pointer.DragOver -= OnDragOver;
            pointer.DragOut -= OnDragOut;
            pointer.DragEnd -= OnDragEnd;
        }
        if (control.GetComponent<GUIKeyInputDeliver>() is not { } values)
            return;
        values.OnSubmitHandle -= OnSubmit;
        values.OnChangeHandle -= OnTextChange;
        values.OnToggleHandle -= OnToggle;
        values.OnToggleExHandle -= OnToggle;
        values.OnProgressBarHandle -= OnScroll;
        values.OnPopupListHandle -= OnSelect;
        values.OnSpringPanelHandle -= OnSpringFinish;
        values.OnTweenerHandle -= OnTweenerFinish;
        values.OnPlayTweenHandle -= OnPlayTweenFinish;
    }

    private void OnClick(GameObject control) => SendWithObject(control, "onClickObj", "onClick");

    private void OnDoubleClick(GameObject control) => Send(control, "onDoubleClick");

    private void OnPress(GameObject control, bool isPressed) => SendWithObject(control, "onPressObj", "onPress", isPressed);

    private void OnLongPress(GameObject control, bool isPressed) => SendWithObject(control, "onLongPressObj", "onLongPress", isPressed);

    private void OnKey(GameObject control, KeyCode key) => Send(control, "onKey", (int)key);

    private void OnDragStart(GameObject control) => Send(control, "onDragStart");

    private void OnDrag(GameObject control, Vector2 movement) => Send(control, "onDrag", movement.X, movement.Y);

    private void OnDragOver(GameObject control, GameObject other) => Send(control, "onDragOver", other);

    private void OnDragOut(GameObject control, GameObject other) => Send(control, "onDragOut", other);

    private void OnDragEnd(GameObject control) => Send(control, "onDragEnd");

    private void OnSubmit(WKInput input) => Send(input.GameObject, "onSubmit", input);

    private void OnTextChange(WKInput input) => Send(input.GameObject, "onTextChange", input.Value);

    private void OnToggle(WKToggle toggle) => Send(toggle.GameObject, "onToggle", toggle.Value);

    private void OnToggle(UIToggleEx toggle) => Send(toggle.GameObject, "onToggle", toggle.Value);

    private void OnScroll(WKProgressBar bar) => Send(bar.GameObject, "onScroll", bar.Value);

    private void OnSelect(WKPopupList list) => Send(list.GameObject, "onSelect", list.Value, list.Index);

    private void OnSpringFinish(WKSpringPanel panel, int id, Vector3 place)
        => Send(panel.GameObject, "onSpringFinish", panel.GameObject, id, place);

    private void OnTweenerFinish(WKTweener tween) => Send(tween.GameObject, "onTweenerFinish", tween.identity);

    private void OnPlayTweenFinish(WKPlayTween tweens) => Send(tweens.GameObject, "onPlayTweenFinish");

    private void Send(GameObject control, string name, params ReadOnlySpan<ScriptValue> values) => _scripts.TryCall(name, [control.Name], values);

    /// <summary>Prefers the function that asks for the control itself.</summary>
    private void SendWithObject(GameObject control, string objectForm, string name, params ReadOnlySpan<ScriptValue> values)
    {
        if (!_scripts.TryCall(objectForm, [control], values))
            Send(control, name, values);
    }
}
