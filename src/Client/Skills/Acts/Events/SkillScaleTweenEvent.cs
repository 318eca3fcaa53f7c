/*
 * Notes the size and the time at the trigger; Continue then works out the size from both.
 * TweenTime sets the pace, Duration the end.
 */
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the performer grow or shrink for a while, or until the act ends.</summary>
public sealed class SkillScaleTweenEvent(SkillScaleTweenEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private static readonly ChangeableProperty<Transform, Vector3> Size = new(static model => model.LocalScale, static (model, size) => model.LocalScale = size);

    private Vector3 _from;
    private float _startTime;

    protected override void OnTrigger()
    {
        (_from, _startTime) = (Owner.GetModelObject().Transform.LocalScale, CurrentTime);
        EndAfter(data.Duration);
    }

    protected override void Continue()
    {
        // With a TweenTime of 2, half a second gives 0.25: from size 1 towards 3, that is 1.5. A
        // TweenTime of 0 avoids the division and gives the full size at once.
        float fraction = data.TweenTime > 0f ? Scalar.Clamp01((CurrentTime - _startTime) / data.TweenTime) : 1f;
        Change(Size, Owner.GetModelObject().Transform, Vector3.Lerp(_from, new(data.Scale), fraction));
    }
}
