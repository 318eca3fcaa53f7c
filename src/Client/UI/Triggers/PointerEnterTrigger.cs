using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a pointer comes over its object.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class PointerEnterTrigger : ScriptComponent, IPointerEnter
{
    public UIEvent<PointerEventData> m_OnPointerEnter = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnPointerEnter;

    public void OnPointerEnter(PointerEventData data) => m_OnPointerEnter.Invoke(data);
}
