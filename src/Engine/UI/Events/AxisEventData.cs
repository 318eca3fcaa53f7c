namespace Engine.UI.Events;

/// <summary>A step of the arrow keys.</summary>
[ForScripts]
public class AxisEventData(EventSystem? eventSystem) : BaseEventData(eventSystem)
{
    /// <summary>Right and up are positive.</summary>
    public Vector2 MoveVector { get; set; }
}
