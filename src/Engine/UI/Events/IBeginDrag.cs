namespace Engine.UI.Events;

/// <summary>Handles the beginning of a drag. Only an object that also takes <see cref="IDrag"/> is dragged.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEventData data);
}
