namespace Engine.UI.Events;

/// <summary>Handles a pointer that leaves this object.</summary>
public interface IPointerExit
{
    void OnPointerExit(PointerEventData data);
}
