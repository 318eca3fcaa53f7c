/*
 * Passes what OnPointerClick receives straight to the listeners of one event.
 */
using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when its object is clicked.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class PointerClickTrigger : ScriptComponent, IPointerClick
{
    public UIEvent<PointerEventData> m_OnPointerClick = new();

    /// <summary>
    /// Returns the field's own event, so listeners added here are called too.
    /// </summary>
    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnPointerClick;

    public void OnPointerClick(PointerEventData data) => m_OnPointerClick.Invoke(data);
}
