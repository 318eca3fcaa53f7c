using Engine;
using Engine.Scene.Saving;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Controls;

/// <summary>A toggle that can flip as soon as it is pressed.</summary>
[ForScripts]
public sealed class ToggleExt : Selectable, IPointerClick, ISubmit
{
    private const float FadeSeconds = 0.1f;

    private bool _isOn;
    private float _fadeEnd; // in unscaled time; until then the mark doesn't show the state yet
    private Graphic? _graphic;
    private ToggleGroupExt? _group;

    [Saved]
    public bool isOn
    {
        get => _isOn;
        set => Set(value);
    }

    [Saved]
    public ToggleTransition toggleTransition { get; set; } = ToggleTransition.Fade;

    [Saved]
    public ToggleEventType toggleEventType { get; set; } = ToggleEventType.Click;

    /// <summary>Whether the script of the panel hears of drags on the toggle. A scroll view around it can't be dragged by it then.</summary>
    [Saved]
    public bool useDrag { get; set; }

    /// <summary>The mark that is seen while the toggle is on.</summary>
    [Saved]
    public Graphic? graphic
    {
        get => _graphic.IfExists();
        set
        {
            _graphic = value;
            ShowMark(instant: true);
        }
    }

    [Saved]
    public ToggleGroupExt? group
    {
        get => _group.IfExists();
        set
        {
            group?.UnregisterToggle(this);
            _group = value;
            JoinGroup();
            ShowMark(instant: true);
        }
    }

    [Saved]
    public UIEvent<bool> onValueChanged { get; set; } = new();

    public override void OnEnable()
    {
        base.OnEnable();
        JoinGroup();
        ShowMark(instant: true);
    }

    public override void OnDisable()
    {
        group?.UnregisterToggle(this);
        base.OnDisable();
    }

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (toggleEventType == ToggleEventType.PointerDown && data.Button == PointerButton.Left)
            Flip();
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (toggleEventType == ToggleEventType.Click && data.Button == PointerButton.Left)
            Flip();
    }

    public void OnSubmit(BaseEventData data) => Flip();

    /// <summary>An animation that hides or shows the mark switches the toggle with it.</summary>
    public override void OnAnimationApplied()
    {
        if (graphic is { } mark && Clock.UnscaledTime >= _fadeEnd && mark.RenderedAlpha != 0f != _isOn)
            Set(!_isOn);
        base.OnAnimationApplied();
    }

    /// <summary>Nothing here depends on the layout; scripts may call it all the same.</summary>
    public void Rebuild(RebuildStage stage) { }

    public void LayoutComplete() { }

    public void GraphicUpdateComplete() { }

    private void Set(bool value)
    {
        if (!Fields.Change(ref _isOn, value))
            return;
        if (IsActive && group is { } others && (_isOn || (!others.AnyTogglesOn() && !others.allowSwitchOff)))
        {
            _isOn = true;
            others.NotifyToggleOn(this);
        }
        ShowMark(toggleTransition == ToggleTransition.None);
        if (IsInWorld)
            onValueChanged.Invoke(_isOn);
    }

    private void Flip()
    {
        if (IsActive && IsInteractable())
            isOn = !isOn;
    }

    private void JoinGroup()
    {
        if (!IsActive || group is not { } joined)
            return;
        joined.RegisterToggle(this);
        if (_isOn)
            joined.NotifyToggleOn(this);
    }

    private void ShowMark(bool instant)
    {
        if (!IsActive)
            return;
        float seconds = instant ? 0f : FadeSeconds;
        _fadeEnd = Clock.UnscaledTime + seconds;
        graphic?.CrossFadeAlpha(_isOn ? 1f : 0f, seconds);
    }
}
