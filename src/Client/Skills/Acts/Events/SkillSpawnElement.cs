using Client.Fx.Playing;
using Client.Skills.Acts.Records;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Throws an effect from the performer to each target. What flies when the act ends flies on.</summary>
public sealed class SkillSpawnElement : PlacedEffectEvent
{
    private readonly SkillSpawnElementData _data;
    private readonly List<GameObject> _missiles = [];

    public SkillSpawnElement(SkillSpawnElementData data, SkillPreviewActorBuilder owner) : base(data, data.Effect, owner)
    {
        _data = data;
        Place.PlaceAtBindPoint(Template, owner, data.Effect);
    }

    protected override void OnTrigger()
    {
        RemoveCopies();
        foreach ((_, SkillPreviewActorBuilder target) in Targets)
        {
            if (Place.Spawn(lowDetail: EffectLevel == 1) is not { } missile)
                return;
            missile.AddComponent<FlyEffect>().Init(
                Owner.GetModelObject(), target.FindBone(_data.TargetBindPoint)?.GameObject, _data.PointA, [.. _data.Points],
                _data.Effect.LifeTime, _data.ValueQ);
            missile.GetComponent<FxLOD>()?.TurnEnable(true, EffectLevel);
            _missiles.Add(missile);
        }
    }

    protected override void RemoveCopies()
    {
        _missiles.ForEach(static missile => missile.Destroy());
        _missiles.Clear();
    }
}
