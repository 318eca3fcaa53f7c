namespace Engine.Particles;

/// <summary>Moves particles and trails once a frame, after the late calls, when everything has reached its place.</summary>
internal sealed class EffectSystem : WorldSystem
{
    private readonly List<ParticleSystem> _particles = [];
    private readonly List<TrailRenderer> _trails = [];

    public void Add(ParticleSystem system)
    {
        if (!_particles.Contains(system))
            _particles.Add(system);
    }

    public void Add(TrailRenderer trail)
    {
        if (!_trails.Contains(trail))
            _trails.Add(trail);
    }

    public override void LayOut()
    {
        _particles.RemoveAll(static system => !system.IsActiveAndEnabled);
        _trails.RemoveAll(static trail => !trail.IsActiveAndEnabled);
        ForEach(_particles, static system => system.RunFrame(Clock.FrameTime));
        ForEach(_trails, static trail => trail.RunFrame(Clock.FrameTime));
    }
}
