namespace Engine.UI.Events;

/// <summary>Hears that a pointer left this object.</summary>
public interface IPointerExit
{
    void OnPointerExit(PointerEventData data);
}
