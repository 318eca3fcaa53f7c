namespace Client.Skills.Acts.Events;

/// <summary>An effect and where it appears.</summary>
public sealed class SkillEffectData
{
    /// <summary>The middle of a body.</summary>
    public const string UsualBindPoint = "pa_position";

    public string EffectName = "";

    /// <summary>The object below the model that it appears at.</summary>
    public string BindPoint = UsualBindPoint;

    public Vector3 Position;

    /// <summary>Degrees.</summary>
    public Vector3 Rotation;

    public Vector3 Scale = Vector3.One;

    /// <summary>Seconds; 0 or less: no end.</summary>
    public float LifeTime = 3f;
}
