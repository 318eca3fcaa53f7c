using Client.Worlds.Streaming;

namespace Bindings;

[Bind(typeof(SceneQtreeeUserData))]
public sealed partial class BoundClasses;
