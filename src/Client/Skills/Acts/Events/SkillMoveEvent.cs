using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the performer slide to a numbered place of the stage and stay there until the act ends.</summary>
public sealed class SkillMoveEvent(SkillMoveEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private Vector3 _from, _to;
    private float _startTime;

    protected override void OnTrigger()
    {
        _startTime = CurrentTime;
        _from = Owner.GetWorldPosition();
        if (ModelDisplaySlots.Instance.GetSlotObject(data.SlotIndex) is { } slot)
            _to = slot.Transform.Position;
    }

    protected override void Continue()
    {
        float fraction = data.Duration > 0f ? Scalar.Clamp01((CurrentTime - _startTime) / data.Duration) : 1f;
        Owner.SetWorldPosition(Vector3.Lerp(_from, _to, fraction));
    }

    protected override void End()
    {
        if (Owner.GetModelObject().Exists())
            Owner.Reset();
    }
}
