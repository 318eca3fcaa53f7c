namespace Tools.SkillPreview.Units;

/// <summary>The unit has got or lost a buff.</summary>
public sealed class SkillBuffEvent(SkillBuffData buff, bool isRemoved) : SkillUnitEventArgs(SkillUnitEventKind.Buff)
{
    public SkillBuffData Buff { get; } = buff;

    public bool IsRemoved { get; } = isRemoved;
}
