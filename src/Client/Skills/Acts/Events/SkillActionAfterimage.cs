using Client.Fx.Surfaces;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the performer leave images of himself behind, if his model can. They go on by themselves when the act ends.</summary>
public sealed class SkillActionAfterimage(SkillActionAfterimageData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void OnTrigger()
    {
        if (Owner.GetModelObject() is { } model && model.Exists())
            model.GetComponent<CanYing>()?.Play(data.Interval, data.TrailTime, data.FadeTime);
    }
}
