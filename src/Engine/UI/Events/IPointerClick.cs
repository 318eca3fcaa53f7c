namespace Engine.UI.Events;

/// <summary>Hears that the pointer went down and up on this object or below it.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEventData data);
}
