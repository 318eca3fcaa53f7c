namespace Client.Skills.Acts.Records;

/// <summary>The performer turns into pieces that fall.</summary>
public sealed class SkillActionMeshFxData() : SkillPerformEventData(PerformEventKind.SkillActionMeshFx)
{
    public int MeshMode;
    public float Duration;
}
