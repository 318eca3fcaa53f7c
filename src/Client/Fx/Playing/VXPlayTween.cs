using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Plays all tweens of an effect over the time that the effect has, each time that it plays.</summary>
public sealed class VXPlayTween : ScriptComponent
{
    private WKTweener[] _tweens = [];
    private bool _hasStarted;

    public override void OnCreate()
    {
        _tweens = GetComponentsInChildren<WKTweener>();
        foreach (WKTweener tween in _tweens)
            tween.Enabled = false;
    }

    public override void OnStart()
    {
        _hasStarted = true;
        PlayWithEffect();
    }

    public override void OnEnable()
    {
        if (_hasStarted)
            PlayWithEffect();
    }

    /// <param name="duration">Seconds; 0 jumps to the ends, and below 0 each tween takes its own time.</param>
    public void Play(float duration)
    {
        foreach (WKTweener tween in _tweens)
        {
            if (!tween.Exists())
                continue;
            tween.Enabled = true;
            if (duration >= 0f)
                tween.Duration = duration;
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    /// <remarks>The effect is looked up each time, since the copies of a template go from one to the other.</remarks>
    private void PlayWithEffect()
    {
        if (GetComponentInParent<FxOne>() is { } effect)
            Play(effect.mDuration);
    }
}
