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
    private ToggleGroup? _group;
    private Graphic? _graphic;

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
        get => _graphic.Exists() ? _graphic : null;
        set
        {
            _graphic = value;
            ShowMark(instant: true);
        }
    }

    [Saved]
    public ToggleGroup? Group
    {
        get => _group.Exists() ? _group : null;
        set
        {
            Group?.Unregister(this);
            _group = value;
            JoinGroup();
            ShowMark(instant: true);
        }
    }

    [Saved]
    public UIEvent<bool> OnValueChanged { get; set; } = new();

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
        Group?.Unregister(this);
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
        if (IsActive && Group is { } group && (_isOn || (!group.AnyTogglesOn() && !group.AllowSwitchOff)))
        {
            _isOn = true;
            group.NotifyToggleOn(this, notify);
        }
        ShowMark(ToggleTransition == ToggleTransition.None);
        if (notify && IsInWorld)
            OnValueChanged.Invoke(_isOn);
    }

    private void Flip()
    {
        if (IsActive && IsInteractable())
            IsOn = !IsOn;
    }

    private void JoinGroup()
    {
        if (!IsActiveAndEnabled || Group is not { } group)
            return;
        group.Register(this);
        if (_isOn)
            group.NotifyToggleOn(this);
    }

    private void ShowMark(bool instant)
    {
        if (IsActiveAndEnabled)
            Graphic?.CrossFadeAlpha(_isOn ? 1f : 0f, instant ? 0f : FadeSeconds);
    }
}
