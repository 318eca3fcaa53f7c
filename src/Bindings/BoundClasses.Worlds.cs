using Client.Worlds;

namespace Bindings;

[Bind(typeof(SceneQtreeeUserData))]
public sealed partial class BoundClasses;
