namespace Client.Skills.Effects;

/// <summary>Lets an effect fly like a <see cref="SkillFlyFx"/>; its object goes after a time of its own, there or not.</summary>
public sealed class FlyEffect : SkillEffect
{
    /// <param name="lifeTime">Seconds until the object goes, and of the flight to the place that the source and the offset give.</param>
    /// <inheritdoc cref="SkillFlyFx.Play"/>
    public void Init(GameObject source, GameObject? target, Vector3 offset, Vector3[] controlPoints, float lifeTime, float exponent)
    {
        this.lifeTime = lifeTime;
        GameObject.AddComponent<SkillFlyFx>().Play(source, target, offset, controlPoints, lifeTime, exponent, onArrive: null);
    }
}
