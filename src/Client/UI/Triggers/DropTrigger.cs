using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when something is dropped on its object.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class DropTrigger : ScriptComponent, IDrop
{
    public UIEvent<PointerEventData> m_OnDrop = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnDrop;

    public void OnDrop(PointerEventData data) => m_OnDrop.Invoke(data);
}
