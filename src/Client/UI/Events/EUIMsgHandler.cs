using System.Runtime.CompilerServices;
using Client.Lua;
using Engine.UI.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Lets the script of a panel on a canvas hear what happens to its controls.</summary>
[ForScripts]
public sealed partial class EUIMsgHandler : PanelMsgHandler
{
    /// <summary>For single controls, which function answers which event.</summary>
    private readonly ConditionalWeakTable<GameObject, Dictionary<string, string>> _luaEventHandlers = [];

    public override void Touch(GameObject root)
    {
        foreach (ScrollRect view in root.GetComponentsInChildren<ScrollRect>(includeInactive: true))
            view.GameObject.GetOrAddComponent<OtherEventListenner>().Add(this);
        foreach (Selectable control in root.GetComponentsInChildren<Selectable>(includeInactive: true))
            BindControl(control);
        foreach (WKTweener tween in root.GetComponentsInChildren<WKTweener>())
            tween.GameObject.GetOrAddComponent<OtherEventListenner>().Add(this);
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

    public override void OnFrame() => Scripts.TryCall("tick", GameObject.Name);

    internal override void Send(GameObject control, string eventName, params ReadOnlySpan<ScriptValue> values)
    {
        if (_luaEventHandlers.TryGetValue(control, out Dictionary<string, string>? names) && names.TryGetValue(eventName, out string? name))
            Scripts.TryCall(name, values);
        else
            base.Send(control, eventName, values);
    }
}
