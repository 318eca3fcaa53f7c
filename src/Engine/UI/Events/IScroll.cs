namespace Engine.UI.Events;

/// <summary>Handles the mouse wheel while the pointer is over this object.</summary>
public interface IScroll
{
    void OnScroll(PointerEventData data);
}
