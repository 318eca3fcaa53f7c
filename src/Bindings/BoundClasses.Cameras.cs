using Client.Cameras;
using Client.Cameras.Modes;
using Client.UI;

namespace Bindings;

[Bind(typeof(CameraAdapter))]
[Bind(typeof(MainCamera))]
[Bind(typeof(MainCameraController))]
[Bind(typeof(MainCameraTouchCtl))]
public sealed partial class BoundClasses;
