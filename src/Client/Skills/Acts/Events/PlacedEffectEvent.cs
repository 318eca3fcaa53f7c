using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>An event that shows copies of an effect, whose place is marked in the scene so that an editor can move it.</summary>
public abstract class PlacedEffectEvent : SkillPerformEvent
{
    private readonly SkillEffectData _effect;

    /// <param name="put">Puts the place where the record wants it.</param>
    protected PlacedEffectEvent(
        SkillPerformEventData data, SkillEffectData effect, SkillPreviewActorBuilder owner, Action<PerformEffectObject, GameObject?> put)
        : base(data, owner)
    {
        _effect = effect;
        Template = LoadAsset<GameObject>(effect.EffectName);
        put(Marker, Template);
    }

    protected GameObject? Template { get; }

    protected PerformEffectObject Marker { get; } = new();

    /// <summary>What is shown now, or has ended by itself.</summary>
    protected List<GameObject> Copies { get; } = [];

    public override void Release()
    {
        base.Release();
        RemoveCopies();
        Marker.Release();
    }

    /// <remarks>Without its effect the event is left out of a saved act.</remarks>
    public override SkillPerformEventData? GetData()
    {
        if (Template is null)
            return null;
        StorePlacement();
        return base.GetData();
    }

    protected void RemoveCopies()
    {
        Copies.ForEach(static copy => copy.Destroy());
        Copies.Clear();
    }

    /// <summary>Notes in the record where the place is now.</summary>
    protected virtual void StorePlacement() => Marker.StoreLocalPlacement(_effect);
}
