using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Controls;

/// <summary>A toggle that can flip as soon as it is pressed.</summary>
[ForScripts]
public sealed class ToggleExt : Toggle
{
    public ToggleEventType toggleEventType = ToggleEventType.Click;

    /// <summary>Whether the script of the panel hears of drags on the toggle. A scroll view around it can't be dragged by it then.</summary>
    public bool useDrag;

    public bool isOn { get => IsOn; set => IsOn = value; }

    public ToggleTransition toggleTransition { get => ToggleTransition; set => ToggleTransition = value; }

    public Graphic? graphic { get => Graphic; set => Graphic = value; }

    public ToggleGroupExt? group { get => Group as ToggleGroupExt; set => Group = value; }

    public UIEvent<bool> onValueChanged { get => OnValueChanged; set => OnValueChanged = value; }

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (toggleEventType == ToggleEventType.PointerDown)
            base.OnPointerClick(data);
    }

    public override void OnPointerClick(PointerEventData data)
    {
        if (toggleEventType == ToggleEventType.Click)
            base.OnPointerClick(data);
    }

    /// <summary>An animation that hides or shows the mark switches the toggle with it.</summary>
    public override void OnAnimationApplied()
    {
        if (graphic is { } mark && !IsFading && mark.RenderedAlpha != 0f != isOn)
            isOn = !isOn;
        base.OnAnimationApplied();
    }

    /// <summary>Nothing here depends on the layout; scripts may call it all the same.</summary>
    public void Rebuild(RebuildStage stage) { }

    public void LayoutComplete() { }

    public void GraphicUpdateComplete() { }
}
