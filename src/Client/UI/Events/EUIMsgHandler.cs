using System.Runtime.CompilerServices;
using Client.Lua;
using Client.Res.Parking;
using Client.UI.Controls;
using Engine.UI.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Lets the script of a panel on a canvas hear what happens to its controls.</summary>
[ForScripts]
public sealed class EUIMsgHandler : PanelMsgHandler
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

    private static EUIEventListenner AddListener(Selectable control) => TakesDrags(control)
        ? control.GameObject.AddComponent<EUIDragEventListenner>()
        : control.GameObject.AddComponent<EUIEventListenner>();

    private static bool TakesDrags(Selectable control) => control switch
    {
        Scrollbar or InputField or Slider => true,
        Button => !IsScrolled(control), // else the view could not be dragged by its buttons
        ToggleExt toggle => toggle.useDrag,
        _ => false,
    };

    /// <remarks>The cells of long lists are made, and often touched, in a pool, before a view gets them.</remarks>
    private static bool IsScrolled(Selectable control)
        => control.GetComponentInParent<ScrollRect>() is not null || control.GetComponentInParent<PoolObject>() is not null;

    private void BindControl(Selectable control)
    {
        GameObject target = control.GameObject;
        EUIEventListenner listener = target.GetComponent<EUIEventListenner>() ?? AddListener(control);
        listener.CurSelectable = control;
        if (listener.MsgHandler == this)
            return;
        listener.MsgHandler?.UnbindControl(target);
        listener.MsgHandler = this;
        target.GetOrAddComponent<OtherEventListenner>().Add(this);
    }

    private void UnbindControl(GameObject control)
    {
        if (control.GetComponent<EUIEventListenner>() is not { } listener || listener.MsgHandler != this)
            return;
        listener.MsgHandler = null;
        control.GetComponent<OtherEventListenner>()?.Remove(this);
        _luaEventHandlers.Remove(control);
    }
}
