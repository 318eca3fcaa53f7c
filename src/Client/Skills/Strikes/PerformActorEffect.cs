/*
 * Spawns an effect under the camera and holds at most one at a time. The constructor loads the
 * template and places it, OnTrigger spawns and plays a copy, and both Stop and Release take it
 * away. GetData reads the placement back into the event's data, relative to its parent.
 */
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Shows an effect before the camera, until the act ends.</summary>
public sealed class PerformActorEffect : SkillPerformEvent
{
    private readonly PerformActorEffectData _data;
    private readonly GameObject? _template;
    private readonly PerformEffectObject _place = new();
    private ActorEffect? _effect;

    public PerformActorEffect(PerformActorEffectData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.Effect.EffectName);
        _place.PlaceUnderCamera(_template, data.Effect);
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        // A second trigger before Stop would otherwise leave the earlier effect behind, since only
        // one reference is kept.
        RemoveEffect();
        if (_place.Spawn(lowDetail: false) is not { } copy)
            return;
        _effect = copy.AddComponent<ActorEffect>();
        _effect.Init(_data.Effect.LifeTime, _data.KeepAlive);
        _effect.Play(EffectLevel);
    }

    public override void Stop()
    {
        base.Stop();
        RemoveEffect();
    }

    public override void Release()
    {
        RemoveEffect();
        _place.Release();
    }

    public override SkillPerformEventData? GetData()
    {
        if (_template is null)
            return null;
        _place.StoreLocalPlacement(_data.Effect);
        return base.GetData();
    }

    /// <summary>
    /// Can be called repeatedly: the effect may already be gone, and the reference is cleared
    /// either way.
    /// </summary>
    private void RemoveEffect()
    {
        if (_effect.Exists())
            _effect.Destroy();
        _effect = null;
    }
}
