using Client.Cameras;
using Client.Cameras.Modes;
using Client.Cameras.Shakes;
using Client.Cameras.Zones;
using Client.UI;
using Engine.Rigs;

namespace Bindings;

[Bind(typeof(AimTargetCam))]
[Bind(typeof(BindTargetCamera))]
[Bind(typeof(BossCameraController))]
[Bind(typeof(BlendDefinition))]
[Bind(typeof(BossCamMotion))]
[Bind(typeof(CameraAction))]
[Bind(typeof(CameraAdapter))]
[Bind(typeof(CameraBrain))]
[Bind(typeof(GUI3DMixCameraMgr))]
[Bind(typeof(LookerCamera))]
[Bind(typeof(MainCamera))]
[Bind(typeof(MainCameraController))]
[Bind(typeof(MainCameraThirdView))]
[Bind(typeof(MainCameraTouchCtl))]
[Bind(typeof(RoleActionCamera))]
[Bind(typeof(SceneCameraHub))]
[Bind(typeof(SetUp))]
[Bind(typeof(ShakeTarget))]
[Bind(typeof(VXCameraFocus))]
[Bind(typeof(VXCameraPush))]
[Bind(typeof(VXCameraQuake))]
[Bind(typeof(VXCameraShake))]
public sealed partial class BoundClasses;
