/*
 * Spawns a copy of an effect template at a world placement taken from the event's data. The
 * constructor loads the template and sets the placement, each trigger swaps the old copy for a new
 * one, and GetData writes the placement back into the data. Stop is not overridden here, so the
 * copy is removed only by the next trigger or by Release.
 */
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Shows an effect at a place in the world, where it stays after the act.</summary>
public sealed class EffectPerform : SkillPerformEvent
{
    private readonly EffectPerformData _data;
    private readonly GameObject? _template;
    private readonly PerformEffectObject _place = new();
    private GameObject? _copy;

    public EffectPerform(EffectPerformData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.Effect.EffectName);
        _place.PlaceInWorld(_template, data.Effect);
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        _copy?.Destroy();
        _copy = _place.SpawnInWorld(lowDetail: EffectLevel == 1);
        _copy?.GetOrAddComponent<ActorEffect>().Init(_data.Effect.LifeTime, keepAlive: true);
    }

    public override void Release()
    {
        _copy?.Destroy();
        _place.Release();
    }

    public override SkillPerformEventData? GetData()
    {
        // Without a template there is no event to save, and the stored placement is left
        // untouched.
        if (_template is null)
            return null;
        _place.StoreWorldPlacement(_data.Effect);
        return base.GetData();
    }
}
