using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>An event that gives the whole picture other colours for a while, and then its own ones back.</summary>
public abstract class ColorTableEvent(SkillPerformEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private float? _endTime; // none: the colours are the usual ones

    protected bool IsShowing => _endTime is not null;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (localTime >= _endTime)
            Release();
    }

    public override void Stop()
    {
        base.Stop();
        Release();
    }

    public override void Release()
    {
        if (IsShowing)
            CameraMgr.Instance?.ResetLut();
        _endTime = null;
    }

    protected void ShowFor(float seconds) => _endTime = CurrentTime + seconds;
}
