namespace Client.Skills.Acts.Events;

/// <summary>The camera looks from a point of the model.</summary>
public sealed class SkillActionCameraEffectData : SkillPerformEventData
{
    /// <summary>The object below the model that holds the camera.</summary>
    public string CameraName = "";

    public float Duration;

    /// <summary>Field of view in degrees; 0, as for the two below: that of the camera.</summary>
    public float ValueA;

    /// <summary>Nearest distance that is drawn.</summary>
    public float ValueB;

    /// <summary>Farthest distance that is drawn.</summary>
    public float ValueC;

    public bool FlagD;
}
