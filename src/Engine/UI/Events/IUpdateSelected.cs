namespace Engine.UI.Events;

/// <summary>Runs each frame while this object is selected.</summary>
public interface IUpdateSelected
{
    void OnUpdateSelected(BaseEventData data);
}
