using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when its object is selected.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class SelectTrigger : ScriptComponent, ISelect
{
    public UIEvent<BaseEventData> m_OnSelect = new();

    [ForScripts]
    public UIEvent<BaseEventData> onTrigger => m_OnSelect;

    public void OnSelect(BaseEventData data) => m_OnSelect.Invoke(data);
}
