namespace Engine.UI.Events;

/// <summary>Handles the loss of the selection.</summary>
public interface IDeselect
{
    void OnDeselect(BaseEventData data);
}
