namespace Engine.UI.Events;

/// <summary>Hears that a drag begins. Only an object that also takes <see cref="IDrag"/> is dragged.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEventData data);
}
