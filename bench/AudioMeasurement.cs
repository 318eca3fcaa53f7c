using Engine.Audio;

namespace Bench;

public sealed class AudioMeasurement : Measurement
{
    public override void Run(Report report)
    {
        using World world = new();
        AudioClip clip = new("noise", 48_000, 1, 44_100);
        _ = new GameObject("ears", typeof(AudioListener));
        for (int i = 0; i < 32; i++)
        {
            AudioSource source = new GameObject("source").AddComponent<AudioSource>();
            (source.Clip, source.Loop, source.SpatialBlend) = (clip, true, 1f);
            source.Play();
        }
        // Without a sound device the frame itself mixes what belongs to its time.
        report.Time("mix 10 ms of 32 sounds", "100 us", 1, () => world.RunFrame(0.01f));
    }
}
