using Engine.Animation;
using Engine.Tweens;

namespace Bindings;

[Bind(typeof(AnimationClip))]
[Bind(typeof(AnimationController))]
[Bind(typeof(AnimationData))]
[Bind(typeof(ClipEvent))]
[Bind(typeof(Animator))]
[Bind(typeof(ClipPlayer))]
[Bind(typeof(ClipState))]
[Bind(typeof(RagdollManager))]
[Bind(typeof(Tween))]
[Bind(typeof(TweenAnimation))]
[Bind(typeof(TweenSetting))]
[Bind(typeof(TweenSequence))]
public sealed partial class BoundClasses;
