using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Lets the key that cancels close an open list: it reaches the selected item, not the dropdown.</summary>
internal sealed class DropdownItem : UIComponent, ICancel
{
    public Dropdown? Owner { get; set; }

    public void OnCancel(BaseEventData data)
    {
        if (!Owner.Exists())
            return;
        Owner.Hide();
        Owner.Select();
    }
}
