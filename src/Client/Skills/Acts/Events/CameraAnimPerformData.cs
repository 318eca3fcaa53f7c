namespace Client.Skills.Acts.Events;

/// <summary>A movement of the camera: a clip, a shake, a push or a quake.</summary>
public sealed class CameraAnimPerformData : SkillPerformEventData
{
    /// <summary>A <see cref="CameraAnimMode"/>.</summary>
    public int Mode;

    public string ClipName = "";

    /// <summary>Seconds of the shake, or those that a push stays near.</summary>
    public float Time = 1f;

    /// <summary>How far it shakes or pushes, in metres.</summary>
    public float Amount = 0.7f;

    /// <summary>What each frame takes from a shake; the exponent of a push on its way back.</summary>
    public float Decrease = 0.01f;

    public float PushInExponent = 1f;
    public float ReturnTime = 1f;
    public float PushInTime = 1f;
    public float QuakeStrength;
    public float QuakeDecay;
    public float QuakeDuration;
    public float WeightX = 1f;
    public float WeightY = 1f;
    public float WeightZ = 1f;

    /// <summary>How far a push raises the camera.</summary>
    public float Lift;

    public bool FlagC;
}
