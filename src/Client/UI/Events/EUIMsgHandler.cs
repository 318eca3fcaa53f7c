using System.Runtime.CompilerServices;
using Client.Lua;
using Engine.UI.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Lets the script of a panel hear what happens to the panel's controls.</summary>
/// <remarks>
/// The script gives a table of functions that are named after the events, and a table that each of them gets first. The
/// function <c>onClickObj</c> gets the control, <c>onClick</c> its name; they are looked up when a click happens.
/// </remarks>
public sealed partial class EUIMsgHandler : ScriptComponent, IPanelMsgHandler
{
    private readonly ScriptTable _scripts = new();
    private bool _isReleased;

    /// <summary>For single controls, which function answers which event.</summary>
    private readonly ConditionalWeakTable<GameObject, Dictionary<string, string>> _luaEventHandlers = [];

    /// <summary>Takes over registry references to the table of functions and to the table that they get.</summary>
    public void setMsgTable(int messageTableRef, int selfTableRef) => _scripts.Set(messageTableRef, selfTableRef);

    /// <summary>Listens to all controls under an object that are there now. Those of another panel move to this one.</summary>
    public void Touch(GameObject root)
    {
        foreach (ScrollRect view in root.GetComponentsInChildren<ScrollRect>(includeInactive: true))
            BindScrollRect(view);
        foreach (Selectable control in root.GetComponentsInChildren<Selectable>(includeInactive: true))
            BindControl(control);
        foreach (WKTweener tween in root.GetComponentsInChildren<WKTweener>())
            BindTween(tween);
    }

    /// <summary>Stops listening to the controls under an object.</summary>
    public void UnTouch(GameObject? root)
    {
        if (root is null)
            return;
        foreach (Selectable control in root.GetComponentsInChildren<Selectable>(includeInactive: true))
            UnbindControl(control.GameObject);
    }

    /// <summary>Has one event of one control answered by a function of another name, which gets the second table only.</summary>
    public void AddLuaEventHandler(GameObject? control, string eventName, string functionName)
    {
        if (!control.Exists())
            return;
        _luaEventHandlers.GetOrCreateValue(control)[eventName] = functionName;
        Touch(control);
    }

    /// <summary>Has a click on a control call a function without arguments; without one a click does nothing.</summary>
    public void AddCustomClickEventHandler(GameObject? control, LuaFunctionRef? callback)
    {
        if (!control.Exists())
        {
            callback?.Release();
            return;
        }
        EUIEventListenner listener = control.GetOrAddComponent<EUIEventListenner>();
        listener.CurSelectable = control.GetComponent<Selectable>();
        listener.ReplaceClick(callback);
    }

    public override void OnFrame() => _scripts.TryCall("tick", GameObject.Name);

    /// <remarks>Not left to the destroy callback, which objects that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        _scripts.Release();
        _isReleased = true;
        base.ReleaseResources();
    }
}
