namespace Engine.UI.Events;

/// <summary>Hears that a pointer went down where a drag may follow; may switch the drag threshold off.</summary>
public interface IPotentialDrag
{
    void OnInitializePotentialDrag(PointerEventData data);
}
