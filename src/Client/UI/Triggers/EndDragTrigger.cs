using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a drag of its object ends.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class EndDragTrigger : ScriptComponent, IEndDrag
{
    public UIEvent<PointerEventData> m_OnEndDrag = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnEndDrag;

    public void OnEndDrag(PointerEventData data) => m_OnEndDrag.Invoke(data);
}
