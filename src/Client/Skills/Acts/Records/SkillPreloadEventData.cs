using Client.Res.Parking;

namespace Client.Skills.Acts.Records;

/// <summary>What the act needs later, loaded beforehand.</summary>
public sealed class SkillPreloadEventData() : SkillPerformEventData(PerformEventKind.SkillPreloadEvent)
{
    public List<ProLoadPrefabData> Objects = [];
    public List<ProLoadAudioData> Audios = [];
}
