namespace Engine.UI.Events;

/// <summary>Hears that the pointer that went down on this object went up again, wherever that is.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEventData data);
}
