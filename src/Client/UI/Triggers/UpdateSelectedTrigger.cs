using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when a frame begins while its object is selected.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class UpdateSelectedTrigger : ScriptComponent, IUpdateSelected
{
    public UIEvent<BaseEventData> m_OnUpdateSelected = new();

    [ForScripts]
    public UIEvent<BaseEventData> onTrigger => m_OnUpdateSelected;

    public void OnUpdateSelected(BaseEventData data) => m_OnUpdateSelected.Invoke(data);
}
