using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect at a place in the world, where it stays as long as there is the act, played or not.</summary>
public sealed class EffectPerform(EffectPerformData data, SkillPreviewActorBuilder owner)
    : PlacedEffectEvent(data, data.Effect, owner, (marker, template) => marker.PlaceInWorld(template, data.Effect))
{
    private GameObject? _copy;

    protected override void OnTrigger()
    {
        RemoveCopies();
        _copy = Marker.SpawnInWorld(lowDetail: EffectLevel == 1);
        _copy?.GetOrAddComponent<ActorEffect>().Init(data.Effect.LifeTime, keepAlive: true);
    }

    protected override void RemoveCopies() => _copy?.Destroy();

    protected override void StorePlacement() => Marker.StoreWorldPlacement(data.Effect);
}
