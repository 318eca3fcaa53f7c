/*
 * Spawns a copy of the effect at the marker when triggered, starts it and notes it in Copies,
 * which the end of the event clears.
 */
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect before the camera, until the act ends.</summary>
public sealed class PerformActorEffect(PerformActorEffectData data, SkillPreviewActorBuilder owner)
    : PlacedEffectEvent(data, data.Effect, owner, (marker, template) => marker.PlaceUnderCamera(template, data.Effect))
{
    protected override void OnTrigger()
    {
        if (Marker.Spawn(lowDetail: false) is not { } copy)
            return;
        ActorEffect effect = copy.AddComponent<ActorEffect>();
        effect.Init(data.Effect.LifeTime, data.KeepAlive);
        // The level acts only here: the copy itself is spawned in full detail at each level.
        effect.Play(EffectLevel);
        Copies.Add(copy);
    }

    protected override void End() => RemoveCopies();
}
