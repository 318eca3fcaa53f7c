using Client.Worlds;
using Client.Worlds.Ground;
using Client.Worlds.Streaming;

namespace Bindings;

[Bind(typeof(SceneQtreeeUserData))]
[Bind(typeof(CullingCamera_Auto), Only = "outsideAllAreas disableCullingForTest")]
[Bind(typeof(NavNative), Only = "FindPath RayNormalTest RayTest")]
[Bind(typeof(UIMapTouchCtl))]
public sealed partial class BoundClasses;
