using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when the player cancels while its object is selected.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CancelTrigger : ScriptComponent, ICancel
{
    public UIEvent<BaseEventData> m_OnCancel = new();

    [ForScripts]
    public UIEvent<BaseEventData> onTrigger => m_OnCancel;

    public void OnCancel(BaseEventData data) => m_OnCancel.Invoke(data);
}
