using Engine.Scene.Saving;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Does something when it is clicked.</summary>
[ForScripts]
public class Button : Selectable, IPointerClick, ISubmit
{
    [Saved]
    public UIEvent OnClick { get; set; } = new();

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Press();
    }

    public virtual void OnSubmit(BaseEventData data)
    {
        Press();
        if (IsActive && Interactable)
            ShowPress();
    }

    private void Press()
    {
        if (IsActive && Interactable)
            OnClick.Invoke();
    }
}
