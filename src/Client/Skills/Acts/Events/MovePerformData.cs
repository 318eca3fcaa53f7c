namespace Client.Skills.Acts.Events;

/// <summary>The performer jumps backwards.</summary>
public sealed class MovePerformData : SkillPerformEventData
{
    /// <summary>Metres to the back.</summary>
    public float Range = 3f;

    /// <summary>Metres that the jump rises.</summary>
    public float Distance = 3f;

    /// <summary>Seconds up.</summary>
    public float ValueH = 0.9f;

    /// <summary>Seconds down.</summary>
    public float ValueI = 0.5f;

    /// <summary>Seconds of the way back.</summary>
    public float ValueJ = 1.4f;

    /// <summary>Metres that a jump from the air adds to the one before.</summary>
    public float ValueG = 0.2f;

    /// <summary>The greatest height in the world.</summary>
    public float ValueK = 5f;

    /// <summary>Seconds up that the curve was drawn for.</summary>
    public float ValueL = 0.9f;

    /// <summary>Seconds down that the curve was drawn for.</summary>
    public float ValueM = 0.5f;
}
