using Engine.Rendering.Renderers;

namespace Client.Fx.Playing;

/// <summary>Shows the mark on the ground at or below its object after a while, and may hide it again.</summary>
public sealed class FXTweenControl : ScriptComponent
{
    /// <summary>Seconds before the mark shows.</summary>
    public float startDelay;

    /// <summary>Seconds that it shows.</summary>
    public float duration = 9999f;

    /// <summary>Whether it goes when its time is over.</summary>
    public bool isHideWhenTimeEnded;

    private Projector? _projector;
    private float _startTime;
    private bool _hasBegun, _isShown;

    public override void OnEnable() => _hasBegun = false; // effects are played again and again

    /// <remarks>Late: whoever shows the effect in the middle of a frame doesn't want to see the mark in its picture.</remarks>
    public override void OnLateFrame()
    {
        if (!_hasBegun)
            Begin();
        float time = Clock.Time - _startTime - startDelay;
        if (!_isShown && time >= 0f)
            Show(true);
        else if (_isShown && isHideWhenTimeEnded && time >= duration)
            SetActive(false);
    }

    private void Begin()
    {
        _hasBegun = true;
        _startTime = Clock.Time;
        _projector = GetComponentInChildren<Projector>(includeInactive: true);
        Show(false);
    }

    private void Show(bool active)
    {
        _isShown = active;
        SetActive(active);
    }

    private void SetActive(bool active)
    {
        if (!_projector.Exists())
            return;
        if (_projector.GameObject == GameObject)
            _projector.Enabled = active; // the object has to go on counting
        else
            _projector.GameObject.SetActive(active);
    }
}
