namespace Engine.UI.Events;

/// <summary>Handles a drop on this object.</summary>
public interface IDrop
{
    void OnDrop(PointerEventData data);
}
