using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a pointer leaves its object.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class PointerExitTrigger : ScriptComponent, IPointerExit
{
    public UIEvent<PointerEventData> m_OnPointerExit = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnPointerExit;

    public void OnPointerExit(PointerEventData data) => m_OnPointerExit.Invoke(data);
}
