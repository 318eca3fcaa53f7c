using Client.Actors.Looks;

namespace Client.Skills.Acts.Records;

/// <summary>Further models that stand around the performer.</summary>
public sealed class PerformPreviewModelData() : SkillPerformEventData(PerformEventKind.PerformPreviewModel)
{
    public List<AttachSlotData> AttachSlots = [];

    /// <summary>As many as there are in the list.</summary>
    public int SlotCount;

    public string ModelName = "";
}
