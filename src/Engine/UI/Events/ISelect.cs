namespace Engine.UI.Events;

/// <summary>Handles the selection of this object.</summary>
public interface ISelect
{
    void OnSelect(BaseEventData data);
}
