using Engine.Audio;

namespace Engine.Tests.Audio;

public sealed class AudioSourceTests : IDisposable
{
    private readonly World _world = new();
    private readonly AudioClip _steady = new("steady", 48_000, 1, Mixer.Frequency); // a second of the value 0.5

    public AudioSourceTests() => _steady.SetSamples([.. Enumerable.Repeat(0.5f, 48_000)]);

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0f, 0f, 1f, 0.5f, 0.5f)] // at full volume up to the smallest distance
    [InlineData(0f, 6f, 1f, 0.25f, 0.25f)] // half-way
    [InlineData(0f, 11f, 1f, 0f, 0f)]
    [InlineData(6f, 0f, 1f, 0.0791f, 0.25f)] // on the right
    [InlineData(-6f, 0f, 1f, 0.25f, 0.0791f)]
    [InlineData(0f, 11f, 0f, 0.5f, 0.5f)] // the same everywhere
    [InlineData(0f, 11f, 0.5f, 0.25f, 0.25f)]
    public void DistanceAndSideDecideHowLoudItIs(float x, float z, float spatial, float left, float right)
    {
        _ = new GameObject("camera", typeof(AudioListener));
        AudioSource source = Play(_steady);
        source.Transform.Position = new(x, 0f, z);
        (source.SpatialBlend, source.MinDistance, source.MaxDistance) = (spatial, 1f, 11f);
        float[] heard = Listen(64);
        Assert.Equal((left, right), (MathF.Round(heard[^2], 4), MathF.Round(heard[^1], 4)));
    }

    [Fact]
    public void WhatIsRightBesideATurnedListenerIsHeard()
    {
        Transform listener = new GameObject("camera", typeof(AudioListener)).Transform;
        AudioSource source = Play(_steady);
        (source.SpatialBlend, source.MaxDistance) = (1f, 1000f);
        for (int degrees = 0; degrees < 360; degrees += 7)
        {
            listener.EulerAngles = new(0f, degrees, 0f);
            source.Transform.Position = listener.Right;
            Listen(64);
            Assert.Equal(0.5f, Listen(64)[^1], 0.01f);
        }
    }

    [Fact]
    public void TheEndOfTheClipEndsTheSoundUnlessItLoops()
    {
        AudioSource once = Play(_steady), loop = Play(_steady);
        loop.Loop = true;
        _world.RunFrame(0f);
        _world.RunFrame(0.6f);
        Assert.True(once.IsPlaying);
        _world.RunFrame(0.6f);
        Assert.Equal((false, true), (once.IsPlaying, loop.IsPlaying));
    }

    [Fact]
    public void ALoopGoesOnWithoutAGap()
    {
        float[] steps = [0.1f, 0.2f, 0.4f];
        AudioClip clip = new("steps", steps.Length, 1, Mixer.Frequency);
        clip.SetSamples(steps);
        AudioSource source = Play(clip);
        (source.Loop, source.Pitch) = (true, 1.25f);
        float[] heard = [.. Listen(8), .. Listen(8)]; // with two channels
        for (int i = 0; i < 16; i++)
        {
            float position = i * 1.25f % steps.Length, part = position % 1f;
            Assert.Equal((1f - part) * steps[(int)position] + part * steps[((int)position + 1) % steps.Length], heard[i * 2], 0.001f);
        }
    }

    [Fact]
    public void PitchChangesTheSpeedAndPauseKeepsThePlace()
    {
        AudioSource source = Play(_steady);
        source.Pitch = 0.5f;
        _world.RunFrame(0f);
        _world.RunFrame(1f);
        source.Pause();
        _world.RunFrame(1f);
        _world.RunFrame(1f);
        Assert.False(source.IsPlaying);
        source.Play();
        _world.RunFrame(0.8f);
        Assert.True(source.IsPlaying);
        _world.RunFrame(0.4f);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void ASwitchedOffObjectFallsSilentWithoutAClick()
    {
        AudioSource source = Play(_steady);
        Assert.Equal(0.5f, Listen(64)[^1]);
        source.GameObject.SetActive(false);
        float[] fading = Listen(64);
        Assert.True(fading[0] > 0.45f && fading[^1] < 0.05f);
        Assert.All(Listen(64), sample => Assert.Equal(0f, sample));
        Assert.False(source.IsPlaying);
    }

    /// <remarks>Scripts divide by zero, and a damaged file may hold anything.</remarks>
    [Fact]
    public void WhatIsNoNumberSilencesNobodyElse()
    {
        Play(_steady);
        AudioClip oddClip = new("odd", 2, 1, Mixer.Frequency);
        oddClip.SetSamples([float.NaN, float.PositiveInfinity]);
        AudioSource[] odd = [Play(_steady), Play(_steady), Play(oddClip)];
        odd[0].Volume = odd[1].Pitch = float.NaN;
        (odd[1].Loop, odd[2].Loop) = (true, true);
        Listen(64);
        Assert.All(Listen(64), sample => Assert.InRange(sample, 0.4f, 1f));
    }

    [Fact]
    public void WhenTooMuchPlaysTheMostImportantIsHeard()
    {
        AudioSource important = Play(_steady);
        important.Priority = 0;
        for (int i = 0; i < 100; i++)
            Play(_steady).Volume = 0.01f;
        Listen(64); // fades the others out
        Assert.Equal(0.5f + 31 * 0.005f, Listen(64)[^1], 0.001f);
    }

    private static AudioSource Play(AudioClip clip)
    {
        AudioSource source = new GameObject("source").AddComponent<AudioSource>();
        source.Clip = clip;
        source.Play();
        return source;
    }

    /// <summary>Lets everything take effect and gives the next stereo frames.</summary>
    private float[] Listen(int frames)
    {
        _world.RunFrame(0f);
        float[] output = new float[frames * 2];
        _world.System<AudioSystem>().Mixer.Mix(output);
        return output;
    }
}
