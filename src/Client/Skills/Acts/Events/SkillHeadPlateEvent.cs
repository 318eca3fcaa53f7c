/*
 * Hides the plate at the trigger and asks for its own end after HoldTime seconds; End then shows
 * the plate again.
 */
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Hides the performer's head plate for a while.</summary>
public sealed class SkillHeadPlateEvent(SkillHeadPlateEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void OnTrigger()
    {
        Owner.ShowHeadPlate(false);
        EndAfter(data.HoldTime);
    }

    protected override void End() => Owner.ShowHeadPlate(true);
}
