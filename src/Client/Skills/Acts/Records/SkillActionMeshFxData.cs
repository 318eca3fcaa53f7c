namespace Client.Skills.Acts.Records;

/// <summary>The performer turns into pieces that fall.</summary>
public sealed class SkillActionMeshFxData() : SkillPerformEventData(PerformEventKind.SkillActionMeshFx)
{
    /// <summary>0; with any other number nothing happens.</summary>
    public int MeshMode;

    public float Duration;
}
