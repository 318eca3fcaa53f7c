using Engine.Rendering;

namespace Client.Drama;

/// <summary>A step of a drama: it waits, begins, works until it is finished, and then wakes the events below it.</summary>
/// <remarks>Scripts may finish, release or destroy any event from inside every call that they get.</remarks>
[ForScripts(OnlyMarked = true)]
public abstract class WEvent : ScriptComponent
{
    /// <summary>Seconds from its turn to its begin; used up by then.</summary>
    public float mDelayTime;

    private readonly List<WEvent> _childEvents = [];
    private WEventState _state = WEventState.Waiting;

    /// <summary>The colour of what developers see of a drama.</summary>
    internal static Color Marker => new(1f, 0f, 1f, 1f);

    /// <summary>The drama that it plays in; none when it stands alone.</summary>
    protected WDrama? Owner { get; private set; }

    /// <summary>Seconds since the begin.</summary>
    protected float Elapsed { get; private set; }

    public override void OnStart()
    {
        Owner ??= GetComponentInParent<WDrama>();
        FindChildEvents(Transform);
        Elapsed = 0f;
        if (_state == WEventState.Finished) // before its time; those below go their own way
            return;
        foreach (WEvent child in _childEvents)
        {
            if (child._state != WEventState.Finished)
                child._state = WEventState.Sleeping;
        }
        OnInit();
    }

    public override void OnFrame()
    {
        if (_state == WEventState.Finished || !this.Exists())
            return;
        if (_state == WEventState.Sleeping)
        {
            GameObject.SetActive(false);
            return;
        }
        Elapsed += Clock.FrameTime;
        if (Elapsed < mDelayTime)
            return;
        Elapsed -= mDelayTime;
        mDelayTime = 0f;
        if (_state == WEventState.Waiting)
        {
            _state = WEventState.Running;
            OnBegin();
        }
        if (_state == WEventState.Running && this.Exists())
            OnUpdate();
    }

    public override void OnDrawGizmos()
    {
        Gizmos.Color = Marker;
        Gizmos.DrawWireBox(Transform.Position, Vector3.One);
    }

    /// <summary>What its type is called in front of the scripts.</summary>
    [ForScripts]
    public virtual string GetEventType() => GetType().Name;

    /// <summary>Makes it part of a drama that it doesn't lie below.</summary>
    public void SetDrama(WDrama? drama) => Owner = drama;

    /// <summary>Lets it begin once more.</summary>
    public void Reset() => (Elapsed, _state) = (0f, WEventState.Waiting);

    /// <summary>Ends it, whether it has begun or not, and wakes the events below it.</summary>
    [ForScripts]
    public void Finish()
    {
        if (_state == WEventState.Finished)
            return;
        bool wasAsleep = _state == WEventState.Sleeping;
        _state = WEventState.Finished;
        if (wasAsleep && this.Exists())
            GameObject.SetActive(true); // for those below
        foreach (WEvent child in _childEvents)
        {
            if (child._state != WEventState.Sleeping || !child.Exists())
                continue;
            child._state = WEventState.Waiting;
            child.GameObject.SetActive(true);
        }
        OnEnd();
    }

    /// <summary>Whether it has nothing more to do; what was destroyed hasn't.</summary>
    public virtual bool IsFinish() => _state == WEventState.Finished || !this.Exists();

    public bool IsAllFinish() => IsFinish() && _childEvents.TrueForAll(child => child.IsAllFinish());

    /// <summary>Stops it, and gives back what it holds. Nothing below it wakes.</summary>
    public virtual void ReleaseResource() => _state = WEventState.Finished;

    /// <summary>Runs once, before any waiting.</summary>
    protected virtual void OnInit() { }

    protected virtual void OnBegin() => Owner.IfExists()?.RegisterEvent(this);

    /// <summary>Runs each frame from the begin to the end.</summary>
    protected virtual void OnUpdate() { }

    protected virtual void OnEnd() { }

    /// <summary>Brings the active events of another object into this drama. They run by themselves.</summary>
    protected WEvent[] Adopt(GameObject? target)
    {
        WEvent[] events = target.Exists() ? target.GetComponentsInChildren<WEvent>() : [];
        foreach (WEvent adopted in events)
            adopted.SetDrama(Owner);
        return events;
    }

    /// <summary>Takes the time of the frame from a counter and finishes at its end.</summary>
    protected void CountDown(ref float seconds)
    {
        if (seconds > 0f)
            seconds -= Clock.FrameTime;
        if (seconds <= 0f)
            Finish();
    }

    /// <summary>Shows developers where an event sends somebody.</summary>
    protected void DrawLineTo(Transform? target)
    {
        if (!target.Exists())
            return;
        Gizmos.Color = new(0f, 1f, 0f, 1f);
        Gizmos.DrawLine(Transform.Position, target.Position);
    }

    private void FindChildEvents(Transform above)
    {
        foreach (Transform child in above.Children)
        {
            if (!child.GameObject.ActiveSelf)
                continue;
            int count = _childEvents.Count;
            _childEvents.AddRange(child.GameObject.GetComponents<WEvent>().Where(found => found.Enabled));
            if (_childEvents.Count == count)
                FindChildEvents(child);
        }
    }
}
