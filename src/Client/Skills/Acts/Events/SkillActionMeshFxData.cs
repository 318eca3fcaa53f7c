namespace Client.Skills.Acts.Events;

/// <summary>The performer turns into pieces that fall.</summary>
public sealed class SkillActionMeshFxData : SkillPerformEventData
{
    /// <summary>0; with any other number nothing happens.</summary>
    public int MeshMode;

    public float Duration;
}
