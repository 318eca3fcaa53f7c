/*
 * Raises one event from OnPointerDown, with the pointer data it was given.
 */
using Engine.UI.Events;

namespace Client.UI.Triggers;

/// <summary>Tells its listeners when its object is pressed.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class PointerDownTrigger : ScriptComponent, IPointerDown
{
    public UIEvent<PointerEventData> m_OnPointerDown = new();

    /// <summary>
    /// Read from the field each time, so replacing the event there leaves earlier listeners behind.
    /// </summary>
    [ForScripts]
    public UIEvent<PointerEventData> onTrigger => m_OnPointerDown;

    public void OnPointerDown(PointerEventData data) => m_OnPointerDown.Invoke(data);
}
