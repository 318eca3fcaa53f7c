using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when its object is dragged on.</summary>
public sealed class DragTrigger : ScriptComponent, IDrag
{
    public UIEvent<PointerEventData> m_OnDrag = new();

    public UIEvent<PointerEventData> onTrigger => m_OnDrag;

    public void OnDrag(PointerEventData data) => m_OnDrag.Invoke(data);
}
