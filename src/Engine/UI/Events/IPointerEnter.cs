namespace Engine.UI.Events;

/// <summary>Hears that a pointer came onto this object or something below it.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEventData data);
}
