using System.Collections;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Controls;

/// <summary>A button that tells clicks, double clicks and long presses apart.</summary>
[ForScripts]
public sealed class ButtonEx : Selectable, IPointerClick, ISubmit
{
    private Routine? _longPress;
    private Routine? _click;

    /// <summary>Seconds until a press counts as a long one.</summary>
    public float onLongWaitTime = 1.5f;

    /// <summary>Seconds that a click waits for a second one, which makes them a double click.</summary>
    public float onDoubleClickWaitTime = 0.2f;

    /// <summary>Whether a press that goes on counts as a long one again and again.</summary>
    public bool onLongContinue;

    public UIEvent onClick = new();

    public UIEvent onLongClick = new();

    public UIEvent onDown = new();

    public UIEvent onUp = new();

    public UIEvent onEnter = new();

    public UIEvent onExit = new();

    public UIEvent onDoubleClick = new();

    public bool isDown { get; private set; }

    public bool isEnter { get; private set; }

    /// <summary>What is written on the button: on its child "Text", or else on its first child.</summary>
    public string? text { get => Label?.Content; set => Label?.Content = value ?? ""; }

    private Text? Label
        => (Transform.Find("Text") ?? (Transform.ChildCount > 0 ? Transform.GetChild(0) : null))?.GetComponent<Text>();

    public override void OnDisable()
    {
        isDown = isEnter = false;
        base.OnDisable();
    }

    public override void OnPointerDown(PointerEventData data)
    {
        isDown = true;
        if (IsActive && Interactable)
        {
            onDown.Invoke();
            _longPress?.Stop();
            _longPress = StartRoutine(WaitForLongPress());
        }
        base.OnPointerDown(data);
    }

    public override void OnPointerUp(PointerEventData data)
    {
        if (IsActive && Interactable && isDown)
            onUp.Invoke();
        isDown = false;
        base.OnPointerUp(data);
    }

    public void OnPointerClick(PointerEventData data)
    {
        _click?.Stop();
        _click = StartRoutine(WaitForSecondClick(data.ClickCount));
    }

    public override void OnPointerEnter(PointerEventData data)
    {
        base.OnPointerEnter(data);
        isEnter = true;
        if (IsActive)
            onEnter.Invoke();
    }

    public override void OnPointerExit(PointerEventData data)
    {
        if (IsActive && isEnter)
            onExit.Invoke();
        isEnter = false;
        base.OnPointerExit(data);
    }

    public void OnSubmit(BaseEventData data)
    {
        if (!IsActive || !Interactable)
            return;
        onClick.Invoke();
        ShowPress();
    }

    private IEnumerator WaitForLongPress()
    {
        float start = Clock.Time;
        while (isDown)
        {
            yield return null;
            if (!isDown || Clock.Time - start <= onLongWaitTime)
                continue;
            onLongClick.Invoke();
            if (!onLongContinue)
                break;
            start = Clock.Time;
        }
    }

    private IEnumerator WaitForSecondClick(int clickCount)
    {
        yield return Wait.Seconds(onDoubleClickWaitTime);
        if (!IsActive)
            yield break;
        if (clickCount >= 2)
            onDoubleClick.Invoke();
        else if (Interactable)
            onClick.Invoke();
    }
}
