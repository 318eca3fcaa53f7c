using Client.Actors.Looks;
using Client.Actors.Motors;

namespace Bindings;

[Bind(typeof(ActionComponent))]
[Bind(typeof(AnimationBlendAdjust))]
[Bind(typeof(AnimationBlendData))]
[Bind(typeof(AnimationBlendSetting))]
[Bind(typeof(AnimEvent))]
[Bind(typeof(HeadLookController), Only = "target aimStatus ClearAimStopAnimaNames AddAimStopAnimaName")]
[Bind(typeof(MaterialColorSetter))]
[Bind(typeof(MonsterColorData))]
[Bind(typeof(PlayerMaterialAnimation))]
[Bind(typeof(PlayerSpeak))]
[Bind(typeof(PlayerWink))]
[Bind(typeof(RagdollHelperHum))]
[Bind(typeof(BindToTarget))]
[Bind(typeof(JumpMotion))]
[Bind(typeof(LinearMotor))]
[Bind(typeof(Motor), Only = "Fly")]
[Bind(typeof(PlayerMove))]
public sealed partial class BoundClasses;
