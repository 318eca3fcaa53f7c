using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect at a place in the world, where it stays as long as there is the act, played or not.</summary>
public sealed class EffectPerform(EffectPerformData data, SkillPreviewActorBuilder owner)
    : PlacedEffectEvent(data, data.Effect, owner, (marker, template) => marker.PlaceInWorld(template, data.Effect))
{
    protected override void OnTrigger()
    {
        RemoveCopies();
        if (Marker.SpawnInWorld(lowDetail: EffectLevel == 1) is not { } copy)
            return;
        copy.GetOrAddComponent<ActorEffect>().Init(data.Effect.LifeTime, keepAlive: true);
        Copies.Add(copy);
    }

    protected override void StorePlacement() => Marker.StoreWorldPlacement(data.Effect);
}
