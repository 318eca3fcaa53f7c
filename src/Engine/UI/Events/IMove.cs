namespace Engine.UI.Events;

/// <summary>Handles the arrow keys while this object is selected.</summary>
public interface IMove
{
    void OnMove(AxisEventData data);
}
