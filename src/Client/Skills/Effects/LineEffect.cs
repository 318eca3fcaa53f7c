namespace Client.Skills.Effects;

/// <summary>Stretches an effect like a <see cref="SkillLineFx"/>; its object goes when the time is up.</summary>
public sealed class LineEffect : SkillEffect
{
    /// <param name="lifeTime">In seconds.</param>
    /// <param name="offset">From the source, along its axes.</param>
    public void Init(Transform source, Transform target, float lifeTime, Vector3 offset)
    {
        this.lifeTime = lifeTime;
        GameObject.AddComponent<SkillLineFx>().Play(source.GameObject, target.GameObject, lifeTime, offset, onEnd: null);
    }
}
