using Client.Actors.Looks;

namespace Client.Skills.Acts.Events;

/// <summary>Further models that stand around the performer.</summary>
public sealed class PerformPreviewModelData : SkillPerformEventData
{
    public List<AttachSlotData> AttachSlots = [];

    /// <summary>As many as there are in the list.</summary>
    public int SlotCount;

    public string ModelName = "";
}
