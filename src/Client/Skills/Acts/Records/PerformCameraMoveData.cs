namespace Client.Skills.Acts.Records;

/// <summary>The camera glides to somebody and back.</summary>
public sealed class PerformCameraMoveData() : SkillPerformEventData(PerformEventKind.PerformCameraMove)
{
    /// <summary>0 or 1.</summary>
    public int Type;

    /// <summary>0 or 1.</summary>
    public int SubType;

    /// <summary>Metres above the point it looks at.</summary>
    public float Height = 1.5f;

    /// <summary>Seconds.</summary>
    public float MoveTime;

    /// <summary>Metres behind it.</summary>
    public float BackDistance = 20f;

    public float ValueD;
    public float ValueE;
    public float ValueF;
}
