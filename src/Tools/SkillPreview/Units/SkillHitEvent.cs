namespace Tools.SkillPreview.Units;

/// <summary>Somebody has hit the unit.</summary>
/// <param name="Direction">Where the attacker looks: the way in which the unit is pushed.</param>
public sealed record SkillHitEvent(SkillHitData HitData, Vector3 Direction) : SkillUnitEventArgs(SkillUnitEventKind.Hit);
