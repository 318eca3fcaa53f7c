using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when the wheel turns over its object.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class ScrollTrigger : ScriptComponent, IScroll
{
    public UIEvent<PointerEventData> m_OnScroll = new();

    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnScroll;

    public void OnScroll(PointerEventData data) => m_OnScroll.Invoke(data);
}
