namespace Client.Skills.Acts.Events;

/// <summary>An object that trails behind the performer.</summary>
public sealed class SkillActionFollowData : SkillPerformEventData
{
    public string ObjectName = "";

    /// <summary>Seconds that it lags behind.</summary>
    public float Range = 0.2f;

    /// <summary>How fast it catches up.</summary>
    public float Strength = 5.5f;

    public Vector3 Offset;
}
