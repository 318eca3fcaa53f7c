using Client.Cameras;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>An event that gives the whole picture other colours for a while, and then its own ones back.</summary>
public abstract class ColorTableEvent(SkillPerformEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void End() => CameraMgr.Instance?.HideColors(this);
}
