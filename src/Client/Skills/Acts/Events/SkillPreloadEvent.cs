using Client.Skills.Units;
using Engine.Audio;

namespace Client.Skills.Acts.Events;

/// <summary>Loads what the act needs later and keeps it loaded as long as the act is there.</summary>
public sealed class SkillPreloadEvent(SkillPreloadEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly List<EngineObject?> _assets =
    [
        .. data.Objects.Select(record => LoadAsset<GameObject>(record.ResName)),
        .. data.Audios.Select(record => LoadAsset<AudioClip>(record.ResName)),
    ];

    /// <remarks>Others may use the assets too, so they are only let go.</remarks>
    public override void Release()
    {
        base.Release();
        _assets.Clear();
    }

    public override SkillPerformEventData? GetData() => data.Objects.Count + data.Audios.Count > 0 ? base.GetData() : null;
}
