using Client.Fx.Shadows;

namespace Bindings;

[Bind(typeof(AddProjector))]
[Bind(typeof(CreateHostPlayerVertsShadow))]
[Bind(typeof(CreateElsePlayerVertsShadow))]
[Bind(typeof(ProjectorFollowTarget))]
[Bind(typeof(FollowTarget))]
public sealed partial class BoundClasses;
