/*
 * Holds an on/off state that clicks, submits and scripts change, and shows a mark to match. Each
 * change goes through Set, which settles it with the group, then shows the mark, then raises the
 * event. The toggle is registered in its group only while active: it joins when enabled or given a
 * group, and leaves when disabled.
 */
using Engine.Scene.Saving;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Is on or off; in a group it may switch the others off.</summary>
[ForScripts]
public class Toggle : Selectable, IPointerClick, ISubmit
{
    private const float FadeSeconds = 0.1f;

    private bool _isOn;
    private float _fadeEnd; // in unscaled time

    [Saved]
    public bool IsOn
    {
        get => _isOn;
        set => Set(value);
    }

    [Saved]
    public ToggleTransition ToggleTransition { get; set; } = ToggleTransition.Fade;

    /// <summary>The mark that is seen while the toggle is on.</summary>
    [Saved]
    public Graphic? Graphic
    {
        get => field.IfExists();
        set
        {
            field = value;
            ShowMark(instant: true);
        }
    }

    [Saved]
    public ToggleGroup? Group
    {
        get => field.IfExists();
        set
        {
            // The old group is left before the field changes, since afterwards Group names the new
            // one.
            Group?.UnregisterToggle(this);
            field = value;
            JoinGroup();
            ShowMark(instant: true);
        }
    }

    [Saved]
    public UIEvent<bool> OnValueChanged { get; set; } = new();

    /// <summary>Whether the mark doesn't show the state yet.</summary>
    protected bool IsFading => Clock.UnscaledTime < _fadeEnd;

    /// <summary>Sets the value without raising the event.</summary>
    public void SetIsOnWithoutNotify(bool value) => Set(value, notify: false);

    public override void OnEnable()
    {
        base.OnEnable();
        JoinGroup();
        ShowMark(instant: true);
    }

    public override void OnDisable()
    {
        Group?.UnregisterToggle(this);
        base.OnDisable();
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Flip();
    }

    public virtual void OnSubmit(BaseEventData data) => Flip();

    internal void Set(bool value, bool notify = true)
    {
        if (!Fields.Change(ref _isOn, value))
            return;
        // The new state is already stored, so AnyTogglesOn counts it. If B goes on while A is on,
        // A is set to false, finds B on and stays off. If A is the only one on and the group
        // doesn't allow switching off, A goes back on.
        if (IsActive && Group is { } group && (_isOn || (!group.AnyTogglesOn() && !group.AllowSwitchOff)))
        {
            _isOn = true;
            group.SwitchOthersOff(this, notify);
        }
        ShowMark(ToggleTransition == ToggleTransition.None);
        if (notify && IsInWorld)
            OnValueChanged.Invoke(_isOn);
    }

    private void Flip()
    {
        if (IsActive && Interactable)
            IsOn = !IsOn;
    }

    private void JoinGroup()
    {
        // An inactive toggle joins later, from OnEnable.
        if (!IsActive || Group is not { } group)
            return;
        // Comes first, so that the others find this one on in the group when they are switched
        // off.
        group.RegisterToggle(this);
        if (_isOn)
            group.SwitchOthersOff(this);
    }

    private void ShowMark(bool instant)
    {
        if (!IsActive)
            return;
        float seconds = instant ? 0f : FadeSeconds;
        _fadeEnd = Clock.UnscaledTime + seconds;
        Graphic?.CrossFadeAlpha(_isOn ? 1f : 0f, seconds);
    }
}
