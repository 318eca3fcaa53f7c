using Client.Sounds;
using Engine.Audio;

namespace Client.Skills.Units;

/// <summary>A sound from a fixed place, with fades at both ends. Its object goes when it is over.</summary>
internal static class UnitSound
{
    public static void Play(Vector3 position, AudioClip clip, float fadeIn, float fadeOut, float length, float volume, bool isFlat)
    {
        AudioSource source = new GameObject("audio").AddComponent<AudioSource>();
        source.Transform.Position = position;
        source.SpatialBlend = isFlat ? 0f : 1f;
        source.Clip = clip;
        source.Volume = volume;
        Fade(source, volume, 0f, fadeOut, delay: length - fadeOut);
        Fade(source, 0f, volume, fadeIn, delay: 0f);
        source.Play();
        source.GameObject.Destroy(length);
    }

    private static void Fade(AudioSource source, float from, float to, float seconds, float delay)
    {
        if (seconds <= 0f)
            return;
        TweenSound tween = source.GameObject.AddComponent<TweenSound>();
        (tween.from, tween.to, tween.Duration, tween.Delay) = (from, to, seconds, delay);
        tween.ResetToBeginning();
        tween.PlayForward();
    }
}
