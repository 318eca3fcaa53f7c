using Client.Skills.Acts.Records;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect at a place in the world, where it stays as long as there is the act, played or not.</summary>
public sealed class EffectPerform : PlacedEffectEvent
{
    private readonly EffectPerformData _data;
    private GameObject? _copy;

    public EffectPerform(EffectPerformData data, SkillPreviewActorBuilder owner) : base(data, data.Effect, owner)
    {
        _data = data;
        Place.PlaceInWorld(Template, data.Effect);
    }

    protected override void OnTrigger()
    {
        RemoveCopies();
        _copy = Place.SpawnInWorld(lowDetail: EffectLevel == 1);
        _copy?.GetOrAddComponent<ActorEffect>().Init(_data.Effect.LifeTime, keepAlive: true);
    }

    protected override void RemoveCopies() => _copy?.Destroy();

    protected override void StorePlacement() => Place.StoreWorldPlacement(_data.Effect);
}
