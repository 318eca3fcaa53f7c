namespace Engine.UI.Events;

/// <summary>Hears that something dragged was let go over this object.</summary>
public interface IDrop
{
    void OnDrop(PointerEventData data);
}
