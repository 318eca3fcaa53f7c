using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a pointer comes over its object.</summary>
public sealed class PointerEnterTrigger : ScriptComponent, IPointerEnter
{
    public UIEvent<PointerEventData> m_OnPointerEnter = new();

    public UIEvent<PointerEventData> onTrigger => m_OnPointerEnter;

    public void OnPointerEnter(PointerEventData data) => m_OnPointerEnter.Invoke(data);
}
