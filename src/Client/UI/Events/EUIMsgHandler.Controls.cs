using Client.Res.Parking;
using Client.UI.Controls;
using Engine.UI.Controls;

namespace Client.UI.Events;

/// <summary>Which listeners the controls get.</summary>
public sealed partial class EUIMsgHandler
{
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
}
