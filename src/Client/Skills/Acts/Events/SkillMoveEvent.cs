using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the performer slide to a numbered place of the stage and stay there until the act ends.</summary>
public sealed class SkillMoveEvent(PerformSubItem2 data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private Vector3 _from, _to;
    private float _startTime;

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (!IsTriggered)
            return;
        float way = data.Duration > 0f ? Scalar.Clamp01((CurrentTime - _startTime) / data.Duration) : 1f;
        Owner.SetWorldPosition(Vector3.Lerp(_from, _to, way));
    }

    public override void OnTrigger()
    {
        _startTime = CurrentTime;
        _from = Owner.GetWorldPosition();
        if (ModelDisplaySlots.Instance.GetSlotObject(data.SlotIndex) is { } slot)
            _to = slot.Transform.Position;
    }

    public override void Stop()
    {
        base.Stop();
        Owner.Reset();
    }
}
