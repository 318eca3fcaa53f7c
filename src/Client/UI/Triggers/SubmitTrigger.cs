using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when the player confirms while its object is selected.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class SubmitTrigger : ScriptComponent, ISubmit
{
    public UIEvent<BaseEventData> m_OnSubmit = new();

    [ForScripts]
    public UIEvent<BaseEventData> onTrigger => m_OnSubmit;

    public void OnSubmit(BaseEventData data) => m_OnSubmit.Invoke(data);
}
