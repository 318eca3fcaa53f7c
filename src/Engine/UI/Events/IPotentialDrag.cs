namespace Engine.UI.Events;

/// <summary>Handles a press that a drag may follow; may switch the drag threshold off.</summary>
public interface IPotentialDrag
{
    void OnInitializePotentialDrag(PointerEventData data);
}
