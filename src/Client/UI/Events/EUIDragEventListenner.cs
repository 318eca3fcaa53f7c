/*
 * Adds dragging, dropping, scrolling and update-selected events to those of the base listener, and
 * passes each on under its script name. All go through the inherited Send, which drops them while
 * the control is blocked or has no panel.
 */
using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>A listener that takes drags, drops and the wheel too.</summary>
public sealed class EUIDragEventListenner : EUIEventListenner, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IDrop, IScroll, IUpdateSelected
{
    public void OnInitializePotentialDrag(PointerEventData data) => Send("onInitializePotentialDrag");

    public void OnBeginDrag(PointerEventData data) => SendMovement("onBeginDrag", data);

    public void OnDrag(PointerEventData data) => SendMovement("onDrag", data);

    public void OnEndDrag(PointerEventData data) => SendMovement("onEndDrag", data);

    public void OnDrop(PointerEventData data) => Send("onDrop");

    public void OnScroll(PointerEventData data) => Send("onScroll");

    public void OnUpdateSelected(BaseEventData data) => Send("onUpdateSelected");

    /// <summary>
    /// Flattens two vectors into four numbers, in this order: movement X and Y, then position X and
    /// Y.
    /// </summary>
    private void SendMovement(string eventName, PointerEventData data)
        => Send(eventName, data.Delta.X, data.Delta.Y, data.Position.X, data.Position.Y);
}
