using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a press on its object ends.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class PointerUpTrigger : ScriptComponent, IPointerUp
{
    public UIEvent<PointerEventData> m_OnPointerUp = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnPointerUp;

    public void OnPointerUp(PointerEventData data) => m_OnPointerUp.Invoke(data);
}
