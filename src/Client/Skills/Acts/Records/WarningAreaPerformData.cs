namespace Client.Skills.Acts.Records;

/// <summary>A red area on the ground that warns of a blow.</summary>
public sealed class SkillTypedEventData() : SkillPerformEventData(PerformEventKind.WarningAreaPerform)
{
    public Vector3 Offset;
    public Vector3 PointC;
    public Vector3 Scale;

    /// <summary>0 to 6.</summary>
    public int AreaShape;

    /// <summary>Seconds that the area stays.</summary>
    public float HoldTime = 1f;
}
