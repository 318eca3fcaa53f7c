using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.WKit.Tweens;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the performer grow or shrink for a while, or until the act ends.</summary>
public sealed class SkillScaleTweenEvent(PerformDataK15 data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private WKTweenScale? _tween;
    private float _endTime;

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (_tween is not null && localTime >= _endTime)
            ShrinkBack();
    }

    public override void OnTrigger()
    {
        _tween = WKTweenScale.Begin(Owner.GetModelObject(), data.TweenTime, new(data.Scale));
        _endTime = CurrentTime + data.Duration;
    }

    public override void Stop()
    {
        base.Stop();
        ShrinkBack();
    }

    public override void Release() => ShrinkBack();

    private void ShrinkBack()
    {
        if (_tween.Exists())
        {
            _tween.ResetToBeginning();
            _tween.Enabled = false;
        }
        _tween = null;
    }
}
