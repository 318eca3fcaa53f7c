namespace Engine.Particles;

/// <summary>Moves particles and trails once a frame, after the late calls, when everything has reached its place.</summary>
internal sealed class EffectSystem : FrameSystem
{
    public ActiveList<ParticleSystem> Particles { get; } = new();

    public ActiveList<TrailRenderer> Trails { get; } = new();

    /// <summary>Effects without a seed of their own count on from here, so that no two look the same.</summary>
    public uint LastSeed { get; set; }

    public override void LayOut()
    {
        Particles.ForEach(static system => system.RunFrame(Clock.FrameTime));
        Trails.ForEach(static trail => trail.RunFrame(Clock.FrameTime));
    }
}
