using Client.Actors.Looks;
using Client.Actors.Motors;

namespace Bindings;

[Bind(typeof(ActionComponent))]
[Bind(typeof(AnimationBlendData))]
[Bind(typeof(AnimationBlendSetting))]
[Bind(typeof(AnimEvent))]
[Bind(typeof(HeadLookController), Only = "target aimStatus ClearAimStopAnimaNames AddAimStopAnimaName")]
[Bind(typeof(MaterialColorSetter), Only = "ChangeColor LoadConfig")]
[Bind(typeof(PlayerMaterialAnimation))]
[Bind(typeof(PlayerSpeak))]
[Bind(typeof(PlayerWink))]
[Bind(typeof(RagdollHelperHum))]
[Bind(typeof(BindToTarget))]
[Bind(typeof(JumpMotion))]
[Bind(typeof(LinearMotor))]
[Bind(typeof(Motor), Only = "Fly")]
public sealed partial class BoundClasses;
