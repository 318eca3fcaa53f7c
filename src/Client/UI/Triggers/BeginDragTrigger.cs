using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a drag of its object begins.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class BeginDragTrigger : ScriptComponent, IBeginDrag
{
    public UIEvent<PointerEventData> m_OnBeginDrag = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnBeginDrag;

    public void OnBeginDrag(PointerEventData data) => m_OnBeginDrag.Invoke(data);
}
