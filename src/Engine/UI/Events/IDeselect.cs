namespace Engine.UI.Events;

/// <summary>Hears that this object isn't selected any more.</summary>
public interface IDeselect
{
    void OnDeselect(BaseEventData data);
}
