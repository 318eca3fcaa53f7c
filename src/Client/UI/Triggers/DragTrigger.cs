using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when its object is dragged on.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class DragTrigger : ScriptComponent, IDrag
{
    public UIEvent<PointerEventData> m_OnDrag = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnDrag;

    public void OnDrag(PointerEventData data) => m_OnDrag.Invoke(data);
}
