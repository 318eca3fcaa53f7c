namespace Engine.UI.Events;

/// <summary>Handles the release of a pointer that went down on this object, wherever that happens.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEventData data);
}
