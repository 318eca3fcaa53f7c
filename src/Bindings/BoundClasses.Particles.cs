using Engine.Particles;

namespace Bindings;

[Bind(typeof(ParticleSystem))]
[Bind(typeof(ParticleRenderer))]
[Bind(typeof(TrailRenderer))]
[Bind(typeof(LineRenderer))]
public sealed partial class BoundClasses;
