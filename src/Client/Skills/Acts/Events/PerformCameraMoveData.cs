namespace Client.Skills.Acts.Events;

/// <summary>The camera glides to somebody and back.</summary>
public sealed class PerformCameraMoveData : SkillPerformEventData
{
    /// <summary>A <see cref="CameraMoveType"/>.</summary>
    public int Type;

    /// <summary>A <see cref="CameraMoveFocus"/>.</summary>
    public int SubType;

    /// <summary>Metres above the point it looks at.</summary>
    public float Height = 1.5f;

    /// <summary>Seconds.</summary>
    public float MoveTime;

    /// <summary>Metres behind it.</summary>
    public float BackDistance = 20f;

    /// <summary>Metres along the axes of the world, on top of the rest.</summary>
    public float ValueD, ValueE, ValueF;
}
