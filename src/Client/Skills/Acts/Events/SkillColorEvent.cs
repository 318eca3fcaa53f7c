/*
 * Starts one shader tween on the performer, with its look taken from a preset or from the record
 * itself.
 */
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Tints the performer and lights its rim for a while.</summary>
public sealed class SkillColorEvent(SkillColorEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void OnTrigger()
    {
        // Presets have the ids 1 to 12; another id, such as 0, uses the record's own look. The
        // timing is the record's in both cases.
        if (SkillColorPreset.All.TryGetValue(data.PresetId, out SkillColorPreset? preset))
            Owner.StartShaderTween(preset.HitValue, preset.MainColor, preset.FresnelPower, preset.FresnelColor, data.Duration, data.ExtraTime);
        else
            Owner.StartShaderTween(data.HitValue, data.MainColor, data.FresnelPower, data.FresnelColor, data.Duration, data.ExtraTime);
    }
}
