using Client.Sounds;

namespace Bindings;

[Bind(typeof(SoundCacheMan))]
[Bind(typeof(SoundOne))]
public sealed partial class BoundClasses;
