/*
 * Spawns a copy of the placed effect for each target and gives it a FlyEffect, which gets the
 * performer's model, the target's bone and the points of the way.
 */
using Client.Fx.Playing;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Throws an effect from the performer to each target. What flies when the act ends flies on.</summary>
public sealed class SkillSpawnElement(SkillSpawnElementData data, SkillPreviewActorBuilder owner)
    : PlacedEffectEvent(data, data.Effect, owner, (marker, template) => marker.PlaceAtBindPoint(template, owner, data.Effect))
{
    protected override void OnTrigger()
    {
        // Copies from an earlier trigger go first, so that they don't pile up.
        RemoveCopies();
        foreach ((_, SkillPreviewActorBuilder target) in Targets)
        {
            // One failed spawn ends the loop, since the other copies would come from the same
            // marker.
            if (Marker.Spawn(lowDetail: EffectLevel == 1) is not { } missile)
                return;
            missile.AddComponent<FlyEffect>().Init(
                Owner.GetModelObject(), target.FindBone(data.TargetBindPoint)?.GameObject, data.PointA, [.. data.Points],
                data.Effect.LifeTime, data.ValueQ);
            missile.GetComponent<FxLOD>()?.TurnEnable(true, EffectLevel);
            Copies.Add(missile);
        }
    }
}
