namespace Engine.UI.Events;

/// <summary>Hears the wheel while the pointer is over this object.</summary>
public interface IScroll
{
    void OnScroll(PointerEventData data);
}
