using Client.Fx.Playing;
using Client.Skills.Effects;

namespace Bindings;

[Bind(typeof(FlyToTarget))]
[Bind(typeof(FxFollowingTarget))]
[Bind(typeof(FxTraceTarget))]
[Bind(typeof(FXTweenProjectorMan))]
[Bind(typeof(SkillFlyFx))]
[Bind(typeof(SkillLineFx))]
public sealed partial class BoundClasses;
