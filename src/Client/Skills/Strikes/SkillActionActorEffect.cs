/*
 * Plays an effect at a bind point of the performer when OnSelf is set, else one at each entry of
 * TargetMap. Triggering and seeking both go through Appear, which removes the old effects and
 * spawns new ones from the placements. Target placements are kept by slot and copied from a
 * reference placement before each spawn, so that moving the reference moves them all. GetData
 * saves whichever placement is in use, the performer's own or the reference.
 */
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Shows an effect at the performer, or at each target.</summary>
/// <remarks>At targets it stands as the model in the middle of the display has it: that is where an editor moves it.</remarks>
public class SkillActionActorEffect : SkillPerformEvent
{
    private const int ReferenceSlot = 16;

    private readonly SkillEffectEventData _data;
    private readonly GameObject? _template;
    private readonly PerformEffectObject _ownPlace = new(), _referencePlace = new();
    private readonly Dictionary<int, PerformEffectObject> _targetPlaces = []; // by the slots of the targets
    private readonly List<ActorEffect> _effects = [];

    public SkillActionActorEffect(SkillEffectEventData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.Effect.EffectName);
        _ownPlace.PlaceAtBindPoint(_template, owner, data.Effect);
        if (ModelDisplaySlots.Instance.GetSlotModel(ReferenceSlot) is { } reference)
            _referencePlace.PlaceAtBindPoint(_template, reference, data.Effect);
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void Tick(float localTime)
    {
        // While paused, the base class gets no time, so nothing advances there.
        if (!IsPaused)
            base.Tick(localTime);
    }

    public override void OnTrigger()
    {
        Appear();
        foreach (ActorEffect effect in _effects)
        {
            effect.SetSpeed(Speed);
            effect.Play(EffectLevel);
        }
    }

    /// <remarks>Effects at targets go on.</remarks>
    public override void SetPaused(bool paused)
    {
        base.SetPaused(paused);
        if (!_data.OnSelf)
            return;
        foreach (ActorEffect effect in _effects)
        {
            // The list is cleared only by RemoveEffects, so it can still hold effects that have
            // ended meanwhile.
            if (effect.Exists())
                effect.SetSpeed(paused ? 0f : Speed);
        }
    }

    public override void Seek(float localTime)
    {
        // The performer's effect is reused while it exists; OnSelf gives at most one, so finding
        // one is enough. Target effects are spawned anew on each seek, which also picks up a moved
        // reference.
        if (!_data.OnSelf || !_effects.Exists(static effect => effect.Exists()))
            Appear();
        foreach (ActorEffect effect in _effects)
        {
            // Effects count time from their own start: with StartTime 0.5, seeking to 0.8
            // simulates 0.3 seconds, and seeking to 0.2 stops the effect.
            if (localTime >= StartTime)
                effect.Simulate(localTime - StartTime);
            else
                effect.Stop();
        }
    }

    public override void Stop()
    {
        SetPaused(false); // an effect that stays has to end by itself
        // Without KeepAlive the effects stay listed and play on, until the next Appear or Release
        // removes them.
        if (_data.KeepAlive)
            RemoveEffects();
    }

    public override void Release()
    {
        RemoveEffects();
        _ownPlace.Release();
        _referencePlace.Release();
        foreach (PerformEffectObject place in _targetPlaces.Values)
            place.Release();
        _targetPlaces.Clear();
    }

    public override SkillPerformEventData? GetData()
    {
        if (_template is null)
            return null;
        (_data.OnSelf ? _ownPlace : _referencePlace).StoreLocalPlacement(_data.Effect);
        return base.GetData();
    }

    private void Appear()
    {
        RemoveEffects();
        if (_data.OnSelf)
        {
            Appear(_ownPlace);
            return;
        }
        foreach ((int slot, SkillPreviewActorBuilder target) in TargetMap)
        {
            if (!_targetPlaces.TryGetValue(slot, out PerformEffectObject? place))
                _targetPlaces.Add(slot, place = new());
            // A known slot keeps its placement between triggers; it is bound to the target again
            // only when its marker is gone.
            if (!place.Marker.Exists())
                place.PlaceAtBindPoint(_template, target, _data.Effect);
            place.CopyPlacementFrom(_referencePlace.Marker);
            Appear(place);
        }
    }

    private void Appear(PerformEffectObject place)
    {
        if (place.Spawn(lowDetail: EffectLevel == 1) is not { } copy)
            return;
        // Detached from the bind point, the copy no longer follows the actor's movement.
        if (!_data.Attach)
            copy.Transform.SetParent(null);
        ActorEffect effect = copy.AddComponent<ActorEffect>();
        effect.Init(_data.Effect.LifeTime, _data.KeepAlive);
        _effects.Add(effect);
    }

    private void RemoveEffects()
    {
        foreach (ActorEffect effect in _effects)
        {
            if (effect.Exists())
                effect.Destroy();
        }
        _effects.Clear();
    }
}
