namespace Engine.UI.Events;

/// <summary>Handles the escape key while this object is selected.</summary>
public interface ICancel
{
    void OnCancel(BaseEventData data);
}
