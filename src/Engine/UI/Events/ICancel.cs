namespace Engine.UI.Events;

/// <summary>Hears the escape key while this object is selected.</summary>
public interface ICancel
{
    void OnCancel(BaseEventData data);
}
