using Client.Skills.Drops;
using Client.Skills.Ranges;
using Client.Skills.Reactions;
using Client.Skills.Tables;

namespace Bindings;

[Bind(typeof(DropAnmation))]
[Bind(typeof(DropRewardCaster))]
[Bind(typeof(DropSim))]
[Bind(typeof(HitFly))]
[Bind(typeof(MonsterWarningArea), Only = "Init Show")]
[Bind(typeof(RangeHelper))]
[Bind(typeof(RangeMatrix))]
[Bind(typeof(SectorArea))]
[Bind(typeof(VXPerform))]
[Bind(typeof(VXSkill))]
[Bind(typeof(VXSkillGfx))]
[Bind(typeof(VXSkillManager))]
[Bind(typeof(VXSkillMoveJumpInfo))]
[Bind(typeof(VXSubObjSkill))]
public sealed partial class BoundClasses;
