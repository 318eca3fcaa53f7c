namespace Engine.UI.Events;

/// <summary>Handles each movement of a drag that began on this object.</summary>
public interface IDrag
{
    void OnDrag(PointerEventData data);
}
