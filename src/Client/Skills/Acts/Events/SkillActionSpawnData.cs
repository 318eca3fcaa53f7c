namespace Client.Skills.Acts.Events;

/// <summary>Objects that fly from the performer to each target.</summary>
public sealed class SkillActionSpawnData : SkillPerformEventData
{
    public string ObjectName = "";
    public string FromBindPoint = SkillEffectData.UsualBindPoint;
    public string ToBindPoint = SkillEffectData.UsualBindPoint;
    public float Range = 0.2f;

    /// <summary>Seconds of the flight.</summary>
    public float HoldTime = 2f;

    public Vector3 Offset;
}
