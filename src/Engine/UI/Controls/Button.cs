using System.Collections;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Does something when it is clicked.</summary>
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
        if (IsActive && IsInteractable())
            StartRoutine(Flash());
    }

    private void Press()
    {
        if (IsActive && IsInteractable())
            OnClick.Invoke();
    }

    /// <summary>Shows the press of a key as if it were one of the pointer.</summary>
    private IEnumerator Flash()
    {
        ShowState(ControlState.Pressed, instant: false);
        for (float end = Clock.UnscaledTime + Colors.FadeDuration; Clock.UnscaledTime < end;)
            yield return null;
        ShowState(State, instant: false);
    }
}
