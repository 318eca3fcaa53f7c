using Client.Skills.Acts.Records;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect before the camera, until the act ends.</summary>
public sealed class PerformActorEffect : PlacedEffectEvent
{
    private readonly PerformActorEffectData _data;
    private ActorEffect? _effect;

    public PerformActorEffect(PerformActorEffectData data, SkillPreviewActorBuilder owner) : base(data, data.Effect, owner)
    {
        _data = data;
        Place.PlaceUnderCamera(Template, data.Effect);
    }

    protected override void OnTrigger()
    {
        if (Place.Spawn(lowDetail: false) is not { } copy)
            return;
        _effect = copy.AddComponent<ActorEffect>();
        _effect.Init(_data.Effect.LifeTime, _data.KeepAlive);
        _effect.Play(EffectLevel);
    }

    protected override void End() => RemoveCopies();

    protected override void RemoveCopies()
    {
        if (_effect.Exists())
            _effect.Destroy();
        _effect = null;
    }
}
