namespace Engine.UI.Events;

/// <summary>Handles the enter key while this object is selected.</summary>
public interface ISubmit
{
    void OnSubmit(BaseEventData data);
}
