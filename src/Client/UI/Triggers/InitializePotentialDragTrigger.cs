using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a press on its object may become a drag.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class InitializePotentialDragTrigger : ScriptComponent, IPotentialDrag
{
    public UIEvent<PointerEventData> m_OnInitializePotentialDrag = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnInitializePotentialDrag;

    public void OnInitializePotentialDrag(PointerEventData data) => m_OnInitializePotentialDrag.Invoke(data);
}
