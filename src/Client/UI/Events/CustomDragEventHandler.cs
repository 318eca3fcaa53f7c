using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Does something when a drag of its object ends.</summary>
public sealed class CustomDragEventHandler : ScriptComponent, IEndDrag
{
    public Action? m_onEndDrag;

    public void OnEndDrag(PointerEventData? data) => m_onEndDrag?.Invoke();
}
