namespace Client.PostProcessing.Vignettes;

/// <summary>Plays the <see cref="Vignette"/> of its object: the tint comes step by step, stays and goes again.</summary>
[ForScripts]
public sealed class VignetteUpdater : ScriptComponent
{
    private Vignette? _vignette;
    private float _holdTime, _elapsed; // seconds
    private float _step, _targetDarkness;

    /// <summary>A tint around a clear circle.</summary>
    /// <param name="duration">Seconds until it goes again.</param>
    /// <param name="step">By how much the darkness changes in a frame.</param>
    /// <param name="minimum">The darkness to reach; 100 is none, 0 a full tint.</param>
    public void Play(Color color, float duration, float step, float minimum) => Begin(duration, step, minimum)?.PlayVignette(color);

    /// <summary>A tint along the edges of the screen.</summary>
    public void Play2(Color color, float duration, float step, float minimum) => Begin(duration, step, minimum)?.PlayVignette2(color);

    public override void OnCreate() => Enabled = false;

    public override void OnFrame()
    {
        if (_vignette is not { EnableVignette: true } || !_vignette.Exists())
            return;
        _elapsed += Clock.FrameTime;
        if (_elapsed < _holdTime)
        {
            if (_vignette.Darkness > _targetDarkness)
                _vignette.Darkness -= _step;
            return;
        }
        _vignette.Darkness += _step;
        if (_vignette.Darkness < 100f)
            return;
        _vignette.Enabled = _vignette.EnableVignette = Enabled = false;
        _holdTime = _elapsed = 0f;
    }

    private Vignette? Begin(float duration, float step, float minimum)
    {
        (_holdTime, _step, _targetDarkness, _elapsed) = (duration, MathF.Max(step, 0f), minimum, 0f);
        _vignette = GetComponent<Vignette>();
        Enabled = _vignette is not null;
        return _vignette;
    }
}
