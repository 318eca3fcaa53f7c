using Client.Skills.Units;

namespace Client.Skills.Acts;

/// <summary>Something that happens at a moment of an act: a movement, an effect, a sound.</summary>
/// <remarks>
/// An act may be played again and again: <see cref="OnPlay"/> makes the event ready, and <see cref="Tick"/> triggers it once.
/// There is one way to end: <see cref="End"/> runs once for each trigger, whichever comes first of the event's own time, the
/// end of the act and its destruction. What <see cref="Change"/> has changed is put back without it.
/// </remarks>
public abstract partial class SkillPerformEvent
{
    private readonly SkillPerformEventData _data;
    private IReadOnlyDictionary<int, SkillPreviewActorBuilder> _targets = new Dictionary<int, SkillPreviewActorBuilder>();
    private bool _isTriggered;
    private float? _endTime; // on the act's clock; none: the event lasts until the act ends

    protected SkillPerformEvent(SkillPerformEventData data, SkillPreviewActorBuilder owner)
    {
        _data = data;
        StartTime = TriggerTime = data.StartTime;
        Kind = data.Kind;
        Owner = owner;
    }

    /// <summary>Seconds from the start of the act.</summary>
    public float StartTime { get; set; }

    public PerformEventKind Kind { get; }

    /// <summary>Set by an exception: the event then rests until the act is played again.</summary>
    internal bool HasFailed { get; set; }

    /// <summary>Who performs the act.</summary>
    protected SkillPreviewActorBuilder Owner { get; }

    /// <summary>Who is to be hit and still there, each with the place on which he is displayed, or with his number where nobody is on display.</summary>
    protected IEnumerable<(int Slot, SkillPreviewActorBuilder Target)> Targets
        => _targets.Where(static pair => pair.Value.GetModelObject().Exists()).Select(static pair => (pair.Key, pair.Value));

    /// <summary>Reaches all events of the act, this one included.</summary>
    protected Action<SkillRecordBase>? Callback { get; private set; }

    /// <summary>Where the act is, in seconds.</summary>
    protected float CurrentTime { get; private set; }

    protected float TriggerTime { get; set; }

    /// <summary>Whether there is something to end. True from the trigger on, unless that finds nothing to do.</summary>
    protected bool IsShowing { get; set; }

    protected bool IsPaused { get; private set; }

    /// <summary>How much faster everything moves, to make up for the moments in which the act stands still.</summary>
    protected float Speed { get; private set; } = 1f;

    /// <summary>1: simple effects, see <see cref="SkillActFactory.LeftName"/>. 3: all there is.</summary>
    protected int EffectLevel { get; private set; } = 3;

    /// <summary>The act begins, maybe not for the first time.</summary>
    /// <param name="delay">Seconds until its clock passes 0.</param>
    public virtual void OnPlay(float delay)
    {
        if (IsShowing) // for an editor
            Finish();
        _isTriggered = false;
        TriggerTime = StartTime;
    }

    public virtual void SetPaused(bool paused) => IsPaused = paused;

    /// <summary>Runs each frame while the act plays.</summary>
    /// <param name="localTime">Where the act is, in seconds; below 0 during its delay.</param>
    public virtual void Tick(float localTime)
    {
        CurrentTime = localTime;
        if (!_isTriggered && localTime >= TriggerTime)
        {
            _isTriggered = true;
            Trigger();
        }
        if (IsShowing)
            Continue();
        if (localTime >= _endTime)
            Finish();
    }

    /// <summary>Lets it happen now. What an earlier trigger shows ends first.</summary>
    public void Trigger()
    {
        Finish();
        IsShowing = true;
        OnTrigger();
    }

    /// <summary>The act ends; it may be played again.</summary>
    public void Stop()
    {
        _isTriggered = true; // it rests until then: what ends the act in the middle of a frame may come before its turn
        if (IsPaused)
            SetPaused(false);
        Finish();
    }

    /// <summary>The event leaves its act for good.</summary>
    public virtual void Release() => Stop();

    public virtual void OnEvent(SkillRecordBase arg)
    {
        if (arg is PerformEventArg pause)
            SetPaused(pause.Paused);
    }

    public void SetCallback(Action<SkillRecordBase> callback) => Callback = callback;

    public void SetTargetMap(IReadOnlyDictionary<int, SkillPreviewActorBuilder> targets) => _targets = targets;

    public void SetSpeed(float speed) => Speed = speed;

    public void SetEffectLevel(int effectLevel) => EffectLevel = effectLevel;

    /// <summary>An asset by its name, see <see cref="SkillActFactory.LoadAsset"/>; none when there is none.</summary>
    protected static T? LoadAsset<T>(string? name) where T : EngineObject => SkillActFactory.LoadAsset<T>(name);

    protected virtual void OnTrigger() { }

    /// <summary>Runs each frame from the trigger to the end.</summary>
    protected virtual void Continue() { }

    /// <summary>Takes away what the event shows. What it worked on may have been destroyed.</summary>
    protected virtual void End() { }

    /// <summary>Changes a part of the performer until the event ends.</summary>
    /// <inheritdoc cref="TemporaryChanges.Set"/>
    protected void Change<TTarget, TValue>(ChangeableProperty<TTarget, TValue> property, TTarget target, TValue value) where TTarget : EngineObject
        => Owner.Changes.Set(this, property, target, value);

    protected void EndAfter(float seconds) => EndAt(CurrentTime + seconds);

    /// <param name="time">On the act's clock.</param>
    protected void EndAt(float time) => _endTime = time;

    /// <summary>Ends what the event shows, and takes back what it has changed.</summary>
    protected void Finish()
    {
        _endTime = null;
        Owner.Changes.TakeBack(this);
        if (!IsShowing)
            return;
        IsShowing = false;
        End();
    }
}
