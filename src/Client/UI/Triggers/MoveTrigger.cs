using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when an arrow key is pressed while its object is selected.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class MoveTrigger : ScriptComponent, IMove
{
    public UIEvent<AxisEventData> m_OnMove = new();

    [ForScripts]
    public UIEvent<AxisEventData> onTrigger => m_OnMove;

    public void OnMove(AxisEventData data) => m_OnMove.Invoke(data);
}
