/*
 * Plays a row of actions on the act's clock: the trigger rewinds the row, and Continue starts the
 * next action once the switch time is reached. Seek instead works out from a time alone which
 * action is due. Each action is started in the name of this event, so that pausing and ending
 * touch the model only while it still plays for this event.
 */
using Client.Skills.Units;
using Engine.Animation;

namespace Client.Skills.Acts.Events;

/// <summary>Shows actions of the performer one after another.</summary>
/// <remarks>Actions that the performer doesn't know are left out.</remarks>
public sealed class PerformAnimation(PerformAnimationData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    /// <summary>
    /// Clips are looked up once, here; the filter after it drops the nulls that the "!" lets
    /// through.
    /// </summary>
    private readonly (AnimationData Data, AnimationClip Clip)[] _actions =
        [.. data.Animations.Select(action => (Data: action, Clip: owner.GetClipOfAction(action.AnimationName)!)).Where(action => action.Clip is not null)];

    private int _next; // within the actions
    private float _switchTime; // when the next one starts, on the act's clock
    private AnimationClip? _lastClip;
    private float _speed = 1f; // of the current one

    public override void SetPaused(bool paused)
    {
        base.SetPaused(paused);
        if (Owner.IsPlaying(this))
            Owner.SetActionSpeed(paused ? 0f : _speed);
    }

    public override void Tick(float localTime)
    {
        if (!IsPaused)
            base.Tick(localTime);
    }

    public override void Seek(float localTime)
    {
        float rest = localTime - StartTime;
        if (rest < 0f)
            return;
        IsShowing = true;
        foreach ((AnimationData data, AnimationClip clip) in _actions)
        {
            // Seconds of one pass: a clip of 2 seconds from 0.25 at speed 1.5 takes 2 * 0.75 / 1.5
            // = 1.
            float length = clip.Length * (1f - data.NormalizedTime) / data.Speed;
            // With passes of 1 second played 3 times, a rest of 4 skips this action and leaves 1
            // for the next.
            if (rest >= length * data.Times)
            {
                rest -= length * data.Times;
                continue;
            }
            Owner.PlayAction(data.AnimationName, 0f, this);
            Owner.SetActionPosition(rest % length / length * (1f - data.NormalizedTime));
            return;
        }
    }

    public override SkillPerformEventData? GetData() => base.GetData() is PerformAnimationData { Animations.Count: > 0 } data ? data : null;

    /// <summary>
    /// Switching is due at once, and without a last clip the first action gets no cut.
    /// </summary>
    protected override void OnTrigger() => (_next, _switchTime, _lastClip) = (0, CurrentTime, null);

    protected override void Continue()
    {
        if (CurrentTime < _switchTime)
            return;
        // Checked after the time, so the last action plays out before the event finishes.
        if (_next >= _actions.Length)
        {
            Finish();
            return;
        }
        (AnimationData data, AnimationClip clip) = _actions[_next++];
        // Counted from now, not from the old switch time, so a late frame delays the rest of the
        // row. Example: 2 seconds, 1.5 times, from 0.25 to 0.75 at speed 0.5 gives 3 seconds.
        _switchTime = CurrentTime + clip.Length * data.Times * (data.EndTime - data.NormalizedTime) / data.Speed;
        Owner.PlayAction(data.AnimationName, data.NormalizedTime + (data.UseCut && clip == _lastClip ? data.CutPrecent : 0f), this);
        // Kept so that SetPaused can restore it after setting 0.
        Owner.SetActionSpeed(_speed = data.Speed);
        _lastClip = clip;
    }

    protected override void End()
    {
        if (Owner.IsPlaying(this)) // else another movement has begun meanwhile
            Owner.StopAction();
    }
}
