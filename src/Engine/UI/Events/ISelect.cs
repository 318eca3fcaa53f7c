namespace Engine.UI.Events;

/// <summary>Hears that this object was selected.</summary>
public interface ISelect
{
    void OnSelect(BaseEventData data);
}
