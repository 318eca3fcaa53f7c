namespace Engine.UI.Events;

/// <summary>Handles the end of a drag that began on this object.</summary>
public interface IEndDrag
{
    void OnEndDrag(PointerEventData data);
}
