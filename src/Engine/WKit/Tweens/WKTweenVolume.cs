using Engine.Audio;

namespace Engine.WKit.Tweens;

/// <summary>Makes the sound of an object louder or quieter.</summary>
[ForScripts]
public class WKTweenVolume()
    : WKNumberTween<AudioSource>(1f, static target => target.Volume, static (target, volume) => target.Volume = volume)
{
    public static WKTweenVolume? Begin(GameObject target, float duration, float end) => Begin<WKTweenVolume>(target, duration, end);
}
