using Engine.Scene.Saving;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Tweens;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>Colours a widget while its control is selected, pressed or under the pointer.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class WKButtonColor : ScriptComponent, ISelect, IDeselect
{
    private bool _isSelected;

    [Saved]
    private Color? _plain; // the widget's own, while another one is shown

    /// <summary>None: the widget on this object.</summary>
    [Saved]
    public WKWidget? Target { get => field.Exists() ? field : GetComponent<WKWidget>(); set; }

    /// <summary>What the widget's colour is multiplied with.</summary>
    [Saved]
    public Color Hover { get; set; } = new(0.8f, 0.88f, 1f);

    /// <summary>What the widget's colour is multiplied with.</summary>
    [Saved]
    public Color Pressed { get; set; } = new(0.6f, 0.64f, 0.72f);

    /// <summary>Seconds from one colour to the next.</summary>
    [Saved]
    public float Duration { get; set; } = 0.1f;

    /// <remarks>Nobody points at the copy of a control that is in use.</remarks>
    public override void OnCreate() => GiveColorBack();

    public override void OnDisable()
    {
        _isSelected = false;
        GiveColorBack();
    }

    public void OnHover(bool isOver) => Show();

    public void OnPress(bool isPressed) => Show();

    public void OnSelect(BaseEventData data)
    {
        _isSelected = true;
        Show();
    }

    public void OnDeselect(BaseEventData data)
    {
        _isSelected = false;
        Show();
    }

    private void Show()
    {
        if (!IsActiveAndEnabled || Target is not { } target)
            return;
        Color plain = _plain ??= target.Color;
        bool isNoted = _isSelected || WKEventCamera.IsHighlighted(GameObject);
        Color tint = WKEventCamera.IsPressed(GameObject) ? Pressed : isNoted ? Hover : Color.White;
        if (WKTweenColor.Begin(target.GameObject, Duration, plain * tint) is not { } tween)
            return;
        tween.IgnoreTimeScale = true;
        tween.AddFinished(NoteColor);
    }

    /// <summary>From the moment in which the widget has its own colour again, others may change that.</summary>
    private void NoteColor()
    {
        if (Target?.Color == _plain)
            _plain = null;
    }

    private void GiveColorBack()
    {
        if (_plain is not { } plain || Target is not { } target)
            return;
        target.GetComponent<WKTweenColor>()?.Enabled = false;
        target.Color = plain;
        _plain = null;
    }
}
