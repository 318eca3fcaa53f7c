/*
 * Builds its model once, in the constructor, and hangs it on the performer with a mark below it
 * for each attach slot. OnTrigger then only restarts the clip, and GetData brings the slot count
 * up to date before saving. The marks are children of the model, so Release destroys just that.
 */
using Client.Actors.Looks;
using Client.Skills.Units;
using Engine.Animation;

namespace Client.Skills.Acts.Events;

/// <summary>Adds a model to the performer, with a mark at each point where another may be attached.</summary>
public sealed class PerformPreviewModel : SkillPerformEvent
{
    private readonly PerformPreviewModelData _data;
    private readonly GameObject? _model;
    private readonly ClipPlayer? _clips;

    public PerformPreviewModel(PerformPreviewModelData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        // If either asset is missing, _model and _clips stay null, and OnTrigger and Release have
        // nothing to act on.
        if (LoadAsset<GameObject>("npc_bear_preview01") is not { } mark || LoadAsset<GameObject>(data.ModelName) is not { } template)
            return;
        _model = template.Clone();
        _clips = _model.GetComponentInChildren<ClipPlayer>();
        _clips?.Stop();
        owner.AttachFollower(_model);
        _model.SetActive(true);
        foreach (AttachSlotData slot in data.AttachSlots)
        {
            GameObject copy = mark.Clone(_model.Transform);
            copy.Name = slot.index.ToString();
            copy.Transform.LocalPosition = new(slot.x, slot.y, slot.z);
            copy.SetActive(true);
        }
    }

    public override void Release()
    {
        base.Release();
        _model?.Destroy();
    }

    public override SkillPerformEventData? GetData()
    {
        _data.SlotCount = _data.AttachSlots.Count;
        return base.GetData();
    }

    /// <remarks>The movement has the name of the model.</remarks>
    protected override void OnTrigger()
    {
        if (!_clips.Exists())
            return;
        _clips.Stop();
        // _clips was found below _model, so _model can't be null here.
        _clips.Play(_model!.Name);
    }
}
