using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Plays all tweens of an effect over the time that the effect has.</summary>
public sealed class VXPlayTween : ScriptComponent
{
    private WKTweener[] _tweens = [];

    public override void OnCreate()
    {
        _tweens = GetComponentsInChildren<WKTweener>();
        foreach (WKTweener tween in _tweens)
            tween.Enabled = false;
    }

    /// <param name="duration">Seconds; 0 jumps to the ends.</param>
    public void Play(float duration)
    {
        foreach (WKTweener tween in _tweens)
        {
            if (!tween.Exists())
                continue;
            tween.Enabled = true;
            tween.Duration = duration;
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }
}
