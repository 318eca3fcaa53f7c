using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Hides the performer's head plate for a while.</summary>
public sealed class SkillPerformEventB(SkillLogicNodeD data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private float? _endTime; // none: the plate isn't hidden

    protected override IReadOnlySet<SkillWinType> WinTypes => SecondWindow;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (localTime >= _endTime)
            Release();
    }

    public override void OnTrigger()
    {
        Owner.ShowHeadPlate(false);
        _endTime = CurrentTime + data.HoldTime;
    }

    public override void Stop()
    {
        base.Stop();
        Release();
    }

    public override void Release()
    {
        if (_endTime is not null)
            Owner.ShowHeadPlate(true);
        _endTime = null;
    }
}
