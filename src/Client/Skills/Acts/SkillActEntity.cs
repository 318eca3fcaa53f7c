using Client.Skills.Acts.Events;
using Client.Skills.Units;

namespace Client.Skills.Acts;

/// <summary>Plays an act on the model that it stands on: it keeps the clock and tells each event.</summary>
/// <remarks>An event that throws rests until the act is played again; the others go on.</remarks>
public sealed partial class SkillActEntity : ScriptComponent
{
    private readonly List<SkillPerformEvent> _events = [];
    private List<SkillPreviewActorBuilder> _givenTargets = [];
    private bool _destroysItself;
    private string _name = "";

    /// <summary>Where the act is, in seconds; below 0 during its delay.</summary>
    public float LocalTime { get; private set; }

    /// <summary>Seconds until the act ends; 0 or less: it goes on until it is stopped.</summary>
    public float LifeTime { get; private set; }

    public override void OnCreate() => GameObject.Destroying += ReleaseEvents; // while all that they have changed is still there

    public void Init(SkillActionJson data, SkillPreviewActorBuilder owner)
    {
        Enabled = false;
        ReleaseEvents();
        (_name, LifeTime) = (data.Name, data.Duration);
        string outer = SkillActFactory.CurrentAct;
        SkillActFactory.CurrentAct = _name;
        foreach (SkillPerformEventData record in data.Events)
        {
            try
            {
                if (SkillActFactory.CreateEvent(record, owner) is { } made)
                    _events.Add(made);
            }
            catch (Exception error) // what a file says may be anything
            {
                Log.Exception(error, this);
            }
        }
        SkillActFactory.CurrentAct = outer;
        MSort();
        SelectIndex = -1;
        _givenTargets = [];
    }

    /// <summary>Plays the act from its start. One that is playing ends first, so that it puts back what it has changed.</summary>
    /// <param name="delay">Seconds before it starts.</param>
    /// <param name="effectLevel">1: simple effects; 3: all there is.</param>
    public void Play(float delay, int effectLevel)
    {
        if (Enabled)
            EndEvents();
        LocalTime = -delay;
        Enabled = true;
        UpdateCurTargets();
        float speed = SpeedBesidesPauses();
        foreach (SkillPerformEvent played in _events)
        {
            played.HasFailed = false;
            played.SetEffectLevel(effectLevel);
            played.SetSpeed(speed);
            played.SetCallback(OnEvent);
        }
        ForEach(static (played, delay) => played.OnPlay(delay), delay);
    }

    public override void OnFrame()
    {
        LocalTime += Clock.FrameTime;
        ForEach(
            static (played, time) =>
            {
                if (!played.HasFailed)
                    played.Tick(time);
            },
            LocalTime);
        if (!this.Exists() || !Enabled || LifeTime <= 0f || LocalTime < LifeTime) // an event may have ended the act
            return;
        if (_destroysItself)
            Destroy();
        else
            Stop();
    }

    /// <summary>Ends the act, which may be played again, and puts everybody on display back into place.</summary>
    public void Stop()
    {
        ModelDisplaySlots.Instance.ResetModels(playIdle: true, resetPosition: true);
        EndEvents();
    }

    /// <summary>Ends the act for good.</summary>
    public new void Destroy()
    {
        ReleaseEvents();
        base.Destroy();
    }

    /// <remarks>A performer who is hidden would keep the camera. The act doesn't go on when he is shown again.</remarks>
    public override void OnDisable() => EndEvents();

    public override void OnDestroy()
    {
        GameObject.Destroying -= ReleaseEvents;
        ReleaseEvents();
    }

    public void SetLifeTime(float seconds) => LifeTime = seconds;

    public void SetDestroyWhenFinish(bool destroys) => _destroysItself = destroys;

    /// <summary>Chooses the targets of the next play, for a stage without targets on display.</summary>
    public void SetTarget(List<SkillPreviewActorBuilder> targets) => _givenTargets = targets;

    /// <summary>Tells the events who is to be hit.</summary>
    public void UpdateCurTargets()
    {
        Dictionary<int, SkillPreviewActorBuilder> targets = ModelDisplaySlots.Instance.GetActiveModels();
        if (targets.Count == 0)
            targets = _givenTargets.Index().ToDictionary();
        foreach (SkillPerformEvent told in _events)
            told.SetTargetMap(targets);
    }

    /// <summary>Tells all events something, such as to stand still.</summary>
    public void OnEvent(SkillRecordBase arg)
    {
        foreach (SkillPerformEvent told in _events.ToArray())
            Guard(told, static (told, arg) => told.OnEvent(arg), arg);
    }

    /// <summary>Puts the events in the order in which they take their turns: by kind, then by time.</summary>
    public void MSort()
    {
        SkillPerformEvent[] sorted = [.. _events.OrderBy(sorted => sorted.Kind).ThenBy(sorted => sorted.StartTime)];
        _events.Clear();
        _events.AddRange(sorted);
    }

    /// <summary>The act keeps its length although everything stands still at times, so the rest is faster.</summary>
    private float SpeedBesidesPauses()
    {
        float moving = LifeTime - _events.OfType<PerformCallback>().Sum(pause => pause.Duration);
        return LifeTime > 0f && moving > 0f ? LifeTime / moving : 1f;
    }

    private void EndEvents()
    {
        Enabled = false;
        ForEach(static (played, _) => played.Stop());
    }

    private void ReleaseEvents()
    {
        SkillPerformEvent[] released = [.. _events];
        _events.Clear();
        foreach (SkillPerformEvent gone in released)
            Guard(gone, static (gone, _) => gone.Release(), 0f);
    }

    /// <remarks>An event may end the act, and then there are no more.</remarks>
    private void ForEach(Action<SkillPerformEvent, float> action, float argument = 0f)
    {
        for (int i = 0; i < _events.Count; i++)
            Guard(_events[i], action, argument);
    }

    private void Guard<T>(SkillPerformEvent called, Action<SkillPerformEvent, T> action, T argument)
    {
        string outer = SkillActFactory.CurrentAct;
        SkillActFactory.CurrentAct = _name;
        try
        {
            action(called, argument);
        }
        catch (Exception error)
        {
            called.HasFailed = true;
            Log.Exception(error, this);
        }
        SkillActFactory.CurrentAct = outer;
    }
}
