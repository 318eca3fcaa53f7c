using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect before the camera, until the act ends.</summary>
public sealed class PerformActorEffect(PerformActorEffectData data, SkillPreviewActorBuilder owner)
    : PlacedEffectEvent(data, data.Effect, owner, (marker, template) => marker.PlaceUnderCamera(template, data.Effect))
{
    private ActorEffect? _effect;

    protected override void OnTrigger()
    {
        if (Marker.Spawn(lowDetail: false) is not { } copy)
            return;
        _effect = copy.AddComponent<ActorEffect>();
        _effect.Init(data.Effect.LifeTime, data.KeepAlive);
        _effect.Play(EffectLevel);
    }

    protected override void End() => RemoveCopies();

    protected override void RemoveCopies()
    {
        _effect?.Destroy();
        _effect = null;
    }
}
