/*
 * Shows copies of one effect, made by Appear either at the performer's own marker or at one marker
 * per target. The markers for targets take their placement from _referenceMarker, and
 * StorePlacement saves whichever of the two an editor moves. OnTrigger makes the copies and plays
 * them at Speed, while Seek makes them if needed and sets them to a given moment.
 */
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Shows an effect at the performer, or at each target.</summary>
/// <remarks>At targets it stands as the model in the middle of the display has it: that is where an editor moves it.</remarks>
public class SkillActionActorEffect : PlacedEffectEvent
{
    private const int ReferenceSlot = 16;

    private readonly SkillActionActorEffectData _data;
    private readonly PerformEffectObject _referenceMarker = new();
    /// <summary>
    /// Made at first use, by slot number, and kept for later shows until Release.
    /// </summary>
    private readonly Dictionary<int, PerformEffectObject> _targetMarkers = [];

    public SkillActionActorEffect(SkillActionActorEffectData data, SkillPreviewActorBuilder owner)
        : base(data, data.Effect, owner, (marker, template) => marker.PlaceAtBindPoint(template, owner, data.Effect))
    {
        // The base constructor has already run the lambda above, so that has to read the parameter
        // and not this field.
        _data = data;
        if (ModelDisplaySlots.Instance.GetSlotModel(ReferenceSlot) is { } reference)
            _referenceMarker.PlaceAtBindPoint(Template, reference, data.Effect);
    }

    /// <summary>
    /// Copies may hold some that have ended by themselves, which are skipped; the rest have the
    /// component because Appear adds it.
    /// </summary>
    private IEnumerable<ActorEffect> Effects
        => Copies.Where(static copy => copy.Exists()).Select(static copy => copy.GetComponent<ActorEffect>()!);

    public override void Tick(float localTime)
    {
        if (!IsPaused)
            base.Tick(localTime);
    }

    /// <remarks>Effects at targets go on.</remarks>
    public override void SetPaused(bool paused)
    {
        base.SetPaused(paused);
        if (!_data.OnSelf)
            return;
        foreach (ActorEffect effect in Effects)
            effect.SetSpeed(paused ? 0f : Speed);
    }

    public override void Seek(float localTime)
    {
        IsShowing = true;
        // At the performer the copies are reused while any is left; at targets they are made anew
        // on each seek, which also picks up a moved reference marker.
        if (!_data.OnSelf || !Effects.Any())
            Appear();
        foreach (ActorEffect effect in Effects)
        {
            // With a StartTime of 0.5, a seek to 0.8 shows the effect 0.3 seconds old, and one to
            // 0.2 stops it.
            if (localTime >= StartTime)
                effect.Simulate(localTime - StartTime);
            else
                effect.Stop();
        }
    }

    public override void Release()
    {
        base.Release();
        _referenceMarker.Release();
        foreach (PerformEffectObject marker in _targetMarkers.Values)
            marker.Release();
        _targetMarkers.Clear();
    }

    protected override void OnTrigger()
    {
        Appear();
        foreach (ActorEffect effect in Effects)
        {
            effect.SetSpeed(Speed);
            effect.Play(EffectLevel);
        }
    }

    /// <remarks>What doesn't end with the act ends by its own time.</remarks>
    protected override void End()
    {
        if (_data.KeepAlive)
            RemoveCopies();
    }

    protected override void StorePlacement() => (_data.OnSelf ? Marker : _referenceMarker).StoreLocalPlacement(_data.Effect);

    private void Appear()
    {
        RemoveCopies();
        if (_data.OnSelf)
        {
            Appear(Marker);
            return;
        }
        foreach ((int slot, SkillPreviewActorBuilder target) in Targets)
        {
            PerformEffectObject marker = _targetMarkers.GetOrMake(slot);
            if (!marker.Marker.Exists())
                marker.PlaceAtBindPoint(Template, target, _data.Effect);
            marker.CopyPlacementFrom(_referenceMarker.Marker);
            Appear(marker);
        }
    }

    private void Appear(PerformEffectObject marker)
    {
        if (marker.Spawn(lowDetail: EffectLevel == 1) is not { } copy)
            return;
        if (!_data.Attach)
            copy.Transform.SetParent(null);
        copy.AddComponent<ActorEffect>().Init(_data.Effect.LifeTime, _data.KeepAlive);
        Copies.Add(copy);
    }
}
