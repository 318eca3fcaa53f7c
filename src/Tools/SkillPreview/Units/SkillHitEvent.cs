namespace Tools.SkillPreview.Units;

/// <summary>Somebody has hit the unit.</summary>
/// <param name="direction">Where the attacker looks: the way in which the unit is pushed.</param>
public sealed class SkillHitEvent(SkillHitData hitData, Vector3 direction) : SkillUnitEventArgs(SkillUnitEventKind.Hit)
{
    public SkillHitData HitData { get; } = hitData;

    public Vector3 Direction { get; } = direction;
}
