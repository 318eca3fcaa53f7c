using Engine.Audio;

namespace Engine.WKit.Tweens;

/// <summary>Makes the sound of an object louder or quieter.</summary>
[ForScripts]
public class WKTweenVolume : WKNumberTween<AudioSource>
{
    public WKTweenVolume() => from = to = 1f;

    public static WKTweenVolume? Begin(GameObject target, float duration, float end) => Begin<WKTweenVolume>(target, duration, end);

    protected override float Read(AudioSource target) => target.Volume;

    protected override void Write(AudioSource target, float number) => target.Volume = number;
}
