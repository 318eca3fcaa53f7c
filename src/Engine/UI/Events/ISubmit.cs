namespace Engine.UI.Events;

/// <summary>Hears the enter key while this object is selected.</summary>
public interface ISubmit
{
    void OnSubmit(BaseEventData data);
}
