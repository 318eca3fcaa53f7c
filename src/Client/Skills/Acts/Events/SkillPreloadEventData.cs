using Client.Res.Parking;

namespace Client.Skills.Acts.Events;

/// <summary>What the act needs later, loaded beforehand.</summary>
public sealed class SkillPreloadEventData : SkillPerformEventData
{
    public List<ProLoadPrefabData> Objects = [];
    public List<ProLoadAudioData> Audios = [];
}
