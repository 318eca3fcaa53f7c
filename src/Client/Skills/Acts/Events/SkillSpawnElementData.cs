namespace Client.Skills.Acts.Events;

/// <summary>A projectile to each target.</summary>
public sealed class SkillSpawnElementData : SkillPerformEventData
{
    public SkillEffectData Effect = new();
    public Vector3 PointA;

    /// <summary>The way it flies.</summary>
    public List<Vector3> Points = [];

    public float ValueQ = 1f;
    public int ValueS = 1;
    public string TargetBindPoint = SkillEffectData.UsualBindPoint;
    public Vector3 PointB;
    public float ValueR;
}
