namespace Engine.UI.Events;

/// <summary>Handles a press of a pointer.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerEventData data);
}
