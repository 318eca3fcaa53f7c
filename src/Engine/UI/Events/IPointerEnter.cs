namespace Engine.UI.Events;

/// <summary>Handles a pointer that comes onto this object or something below it.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEventData data);
}
