using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when its object is no longer selected.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class DeselectTrigger : ScriptComponent, IDeselect
{
    public UIEvent<BaseEventData> m_OnDeselect = new();

    [ForScripts]
    public UIEvent<BaseEventData> onTrigger => m_OnDeselect;

    public void OnDeselect(BaseEventData data) => m_OnDeselect.Invoke(data);
}
