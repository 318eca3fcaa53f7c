namespace Engine.UI.Events;

/// <summary>Hears that a pointer went down.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerEventData data);
}
