using Client.Cameras;
using Client.Cameras.Modes;
using Client.Cameras.Shakes;
using Client.UI;

namespace Bindings;

[Bind(typeof(AimTargetCam))]
[Bind(typeof(BindTargetCamera))]
[Bind(typeof(BossCameraController))]
[Bind(typeof(CameraAdapter))]
[Bind(typeof(MainCamera))]
[Bind(typeof(MainCameraController))]
[Bind(typeof(MainCameraThirdView))]
[Bind(typeof(MainCameraTouchCtl))]
[Bind(typeof(RoleActionCamera))]
[Bind(typeof(SetUp))]
[Bind(typeof(ShakeTarget))]
[Bind(typeof(VXCameraFocus))]
[Bind(typeof(VXCameraPush))]
[Bind(typeof(VXCameraQuake))]
[Bind(typeof(VXCameraShake))]
public sealed partial class BoundClasses;
