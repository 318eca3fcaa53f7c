using Engine.Particles;

namespace Bindings;

[Bind(typeof(ParticleSystem))]
[Bind(typeof(ParticleBurst))]
[Bind(typeof(EmitterShape))]
[Bind(typeof(ColorKey))]
[Bind(typeof(ParticleRenderer))]
[Bind(typeof(TrailRenderer))]
[Bind(typeof(LineRenderer))]
public sealed partial class BoundClasses;
