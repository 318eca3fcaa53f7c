/*
 * Follows the sounds of a preview unit through fading, replacement in the list and release. Time
 * moves only through VolumeAfter, which runs a frame, ticks the unit and reads the first audio
 * source, so the order of its calls is the timeline.
 */
using Client.Skills.Units;
using Engine.Audio;

namespace Client.Tests.Skills.Units;

public sealed class SkillPreviewActorBuilderTests : IDisposable
{
    private readonly World _world = new();
    private readonly SkillPreviewActorBuilder _unit = new(new GameObject("somebody"));
    private readonly AudioClip _clip = new("long", frameCount: 100_000, channels: 1, frequency: 10_000);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void SoundsFadeAtBothEndsAndGoWhenTheyAreOver()
    {
        _unit.PlaySound(_clip, fadeIn: 0.5f, fadeOut: 0.5f, length: 2f, volume: 0.8f, isFlat: true);
        // The times are 0, 0.25, 0.5, 1.5 and 1.75 s. The fade-out starts at 2 - 0.5 = 1.5 s, so
        // 1.75 s is halfway down from 0.8.
        Assert.Equal([0f, 0.4f, 0.8f, 0.8f, 0.4f], [VolumeAfter(0f), VolumeAfter(0.25f), VolumeAfter(0.25f), VolumeAfter(1f), VolumeAfter(0.25f)]);
        _unit.PlaySound(_clip, 0f, 0f, length: 5f, volume: 1f, isFlat: false);
        VolumeAfter(0.3f);
        _unit.PlaySound(_clip, 0f, 0f, length: 1f, volume: 0.6f, isFlat: false);
        Assert.Equal((1f, 1f), (VolumeAfter(0.1f), GameObject.FindAll<AudioSource>()[0].SpatialBlend));
        Assert.Equal(2, GameObject.FindAll<AudioSource>().Length);

        _unit.Release();
        // The sound of length 1 is now 1.1 s old and gone, the one of length 5 only 1.4 s.
        VolumeAfter(1f);
        Assert.Single(GameObject.FindAll<AudioSource>()); // the one that is still heard
        VolumeAfter(4f);
        VolumeAfter(0f);
        Assert.Empty(GameObject.FindAll<AudioSource>());
    }

    /// <summary>How loud the first sound is after a frame.</summary>
    private float VolumeAfter(float seconds)
    {
        _world.RunFrame(seconds);
        _unit.Tick();
        return MathF.Round(GameObject.FindAll<AudioSource>().FirstOrDefault()?.Volume ?? 0f, 3);
    }
}
