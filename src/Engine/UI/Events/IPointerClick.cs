namespace Engine.UI.Events;

/// <summary>Handles a click: the pointer went down and up on this object or below it.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEventData data);
}
