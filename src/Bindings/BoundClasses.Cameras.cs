using Client.Cameras;
using Client.Cameras.Modes;

namespace Bindings;

[Bind(typeof(CameraAdapter))]
[Bind(typeof(MainCamera))]
[Bind(typeof(MainCameraController))]
[Bind(typeof(MainCameraTouchCtl))]
public sealed partial class BoundClasses;
