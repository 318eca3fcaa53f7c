namespace Engine.Particles;

/// <summary>Moves particles and trails once a frame, after the late calls, when everything has reached its place.</summary>
internal sealed class EffectSystem : FrameSystem
{
    /// <summary>Effects without a seed of their own count on from here, so that no two look the same.</summary>
    public uint LastSeed { get; set; }

    public override void LayOut()
    {
        World.Active<ParticleSystem>().ForEach(static system => system.RunFrame(Clock.FrameTime));
        World.Active<TrailRenderer>().ForEach(static trail => trail.RunFrame(Clock.FrameTime));
    }
}
