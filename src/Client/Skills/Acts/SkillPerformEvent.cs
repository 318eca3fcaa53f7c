using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine;

namespace Client.Skills.Acts;

/// <summary>Something that happens at a moment of an act: a movement, an effect, a sound.</summary>
/// <remarks>
/// An act may be played again and again: <see cref="OnPlay"/> makes the event ready, <see cref="Tick"/> triggers it once,
/// <see cref="Stop"/> ends what it shows, <see cref="Release"/> also gives back what it holds. What an act changes for
/// good measure (materials, time, the camera) is put back by both.
/// </remarks>
public abstract class SkillPerformEvent
{
    protected static readonly IReadOnlySet<SkillWinType> FirstWindow = new HashSet<SkillWinType> { SkillWinType.Window1 };
    protected static readonly IReadOnlySet<SkillWinType> SecondWindow = new HashSet<SkillWinType> { SkillWinType.Window2 };

    private static readonly HashSet<SkillWinType> Everywhere = [SkillWinType.All];

    private readonly SkillPerformEventData _data;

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

    protected IReadOnlyList<SkillPreviewActorBuilder> Targets { get; private set; } = [];

    /// <summary>The targets by the places on which they are displayed, or by their order where nobody is on display.</summary>
    protected IReadOnlyDictionary<int, SkillPreviewActorBuilder> TargetMap { get; private set; } = new Dictionary<int, SkillPreviewActorBuilder>();

    /// <summary>Reaches all events of the act, this one included.</summary>
    protected Action<SkillRecordBase>? Callback { get; private set; }

    /// <summary>Where the act is, in seconds.</summary>
    protected float CurrentTime { get; private set; }

    protected float TriggerTime { get; set; }

    protected bool IsTriggered { get; private set; }

    protected bool IsPaused { get; private set; }

    /// <summary>How much faster everything moves, to make up for the moments in which the act stands still.</summary>
    protected float Speed { get; private set; } = 1f;

    /// <summary>1: simple effects, see <see cref="SkillActFactory.LeftName"/>. 3: all there is.</summary>
    protected int EffectLevel { get; private set; } = 3;

    /// <summary>The editor's windows that list the event.</summary>
    protected virtual IReadOnlySet<SkillWinType> WinTypes => Everywhere;

    /// <summary>The act begins, maybe not for the first time.</summary>
    /// <param name="delay">Seconds until its clock passes 0.</param>
    public virtual void OnPlay(float delay)
    {
        IsTriggered = false;
        TriggerTime = StartTime;
    }

    public virtual void SetPaused(bool paused) => IsPaused = paused;

    /// <summary>Runs each frame while the act plays.</summary>
    /// <param name="localTime">Where the act is, in seconds; below 0 during its delay.</param>
    public virtual void Tick(float localTime)
    {
        CurrentTime = localTime;
        if (IsTriggered || localTime < TriggerTime)
            return;
        IsTriggered = true;
        OnTrigger();
    }

    public virtual void OnTrigger() { }

    /// <summary>The event leaves its act for good.</summary>
    public virtual void Release() { }

    /// <summary>The act ends; it may be played again.</summary>
    public virtual void Stop() => IsPaused = false;

    /// <summary>Shows a moment of the act without playing it, for editors.</summary>
    public virtual void Seek(float localTime) { }

    /// <summary>What the act's file will say; none: the event isn't saved.</summary>
    public virtual SkillPerformEventData? GetData()
    {
        _data.StartTime = StartTime;
        return _data;
    }

    public virtual void OnEvent(SkillRecordBase arg)
    {
        if (arg is PerformEventArg pause)
            SetPaused(pause.Paused);
    }

    public void SetCallback(Action<SkillRecordBase> callback) => Callback = callback;

    public void SetTargets(IReadOnlyList<SkillPreviewActorBuilder> targets) => Targets = targets;

    public void SetTargetMap(IReadOnlyDictionary<int, SkillPreviewActorBuilder> targetMap) => TargetMap = targetMap;

    public void SetSpeed(float speed) => Speed = speed;

    public void SetEffectLevel(int effectLevel) => EffectLevel = effectLevel;

    public bool MatchesWinType(SkillWinType type)
        => type == SkillWinType.All || WinTypes.Contains(SkillWinType.All) || WinTypes.Contains(type);

    /// <summary>An asset by its name, see <see cref="SkillActFactory.LoadAsset"/>; none when there is none.</summary>
    protected static T? LoadAsset<T>(string? name) where T : EngineObject => SkillActFactory.LoadAsset<T>(name);
}
