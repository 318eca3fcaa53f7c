using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Shows an effect at a place in the world, where it stays after the act.</summary>
public sealed class EffectPerform : PlacedEffectEvent
{
    private readonly EffectPerformData _data;
    private GameObject? _copy;

    public EffectPerform(EffectPerformData data, SkillPreviewActorBuilder owner) : base(data, data.Effect, owner)
    {
        _data = data;
        Place.PlaceInWorld(Template, data.Effect);
    }

    public override void OnTrigger()
    {
        RemoveCopies();
        _copy = Place.SpawnInWorld(lowDetail: EffectLevel == 1);
        _copy?.GetOrAddComponent<ActorEffect>().Init(_data.Effect.LifeTime, keepAlive: true);
    }

    protected override void RemoveCopies() => _copy?.Destroy();

    protected override void StorePlacement() => Place.StoreWorldPlacement(_data.Effect);
}
