/*
 * Connects toolkit controls to a panel's script. Touch marks each control with this panel and
 * gives it a deliverer, whose events come back through Send. UnTouch only clears the mark; the
 * deliverer stays and finds no panel to tell.
 */
using Client.Lua;
using Engine.Collisions;
using Engine.WKit.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Lets the script of a toolkit panel hear what happens to its controls, as <see cref="EUIMsgHandler"/> does for canvases.</summary>
[ForScripts]
[Unread("m_LuaFile")]
public sealed class GUIMsgHandler : PanelMsgHandler
{
    private bool _hasTick;

    public override void setMsgTable(LuaReference functions, LuaReference self)
    {
        base.setMsgTable(functions, self);
        // Asked once per table, after the base has taken it over, so that OnFrame needn't search
        // each frame.
        _hasTick = Scripts.Has("tick");
    }

    public override void Touch(GameObject root)
    {
        foreach (GameObject control in ControlsUnder(root))
        {
            // Overwriting the mark moves a control here from another panel, and touching it twice
            // adds no second deliverer.
            control.GetOrAddComponent<GUITouch>().msgHandler = this;
            control.GetOrAddComponent<GUIKeyInputDeliver>();
        }
    }

    /// <summary>No panel listens any more to the controls under an object.</summary>
    public void UnTouch(GameObject? root)
    {
        if (root is null)
            return;
        foreach (GameObject control in ControlsUnder(root))
            control.GetComponent<GUITouch>()?.msgHandler = null;
    }

    public override void OnFrame()
    {
        if (_hasTick)
            Scripts.TryCall("tick", GameObject.Name);
    }

    internal override void Send(GameObject control, string eventName, params ReadOnlySpan<ScriptValue> values)
    {
        // Only these three events take the base route; the others go through SendName.
        if (eventName is "onClick" or "onPress" or "onLongPress")
            base.Send(control, eventName, values);
        else
            SendName(control, eventName, values);
    }

    /// <summary>
    /// An object with both a collider and a progress bar matches twice but is returned once.
    /// </summary>
    private static IEnumerable<GameObject> ControlsUnder(GameObject root) => root.GetComponentsInChildren<Component>(includeInactive: true)
        .Where(component => component is BoxCollider or WKProgressBar or WKSpringPanel or WKPlayTween)
        .Select(component => component.GameObject)
        .Distinct();
}
