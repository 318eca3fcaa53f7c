namespace Client.Skills.Acts.Events;

/// <summary>A red area on the ground that warns of a blow.</summary>
public sealed class WarningAreaPerformData : SkillPerformEventData
{
    /// <summary>To the performer's right and ahead.</summary>
    public Vector3 Offset;

    /// <summary>Degrees to turn it from the performer's direction.</summary>
    public Vector3 PointC;

    /// <summary>The width and the length of a box; else the radius.</summary>
    public Vector3 Scale;

    /// <summary>A <see cref="WarningShape"/>.</summary>
    public int AreaShape;

    /// <summary>Seconds that the area stays.</summary>
    public float HoldTime = 1f;
}
