using Engine.UI.Events;

namespace Engine.Sequences;

/// <summary>A short scene that plays by the clock: the actions on this object and below it, each at its time.</summary>
[ForScripts]
public sealed class Cutscene : ScriptComponent
{
    private readonly List<CutsceneAction> _running = [];
    private int _next; // of the actions
    private bool _hasBegun;

    /// <summary>Whether the player may do without it.</summary>
    public bool IsSkippable = true;

    /// <summary>Seconds from the beginning until the player is offered to skip it.</summary>
    public float SkipDelay;

    /// <summary>Whether the game's own music goes on meanwhile.</summary>
    public bool PlaysGameMusic;

    /// <summary>Runs when it is over, also before its time; not when it is destroyed.</summary>
    public UIEvent Ended = new();

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the beginning.</summary>
    public float Time { get; private set; }

    /// <summary>Seconds until the last action is over.</summary>
    public float Duration => Actions.Length > 0 ? Actions.Max(action => action.EndTime) : 0f;

    private CutsceneAction[] Actions => field ??= [.. GetComponentsInChildren<CutsceneAction>(includeInactive: true).OrderBy(action => action.StartTime)];

    /// <summary>Plays from the beginning, or on from where it was paused.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;
        IsPlaying = true;
        if (_hasBegun)
            Hold(false);
        else
            (_hasBegun, _next, Time) = (true, 0, 0f);
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        Hold(true);
    }

    /// <summary>Ends it now, with all that is still going on in it.</summary>
    public void Stop()
    {
        if (!_hasBegun)
            return;
        IsPlaying = _hasBegun = false;
        EndThoseUntil(float.PositiveInfinity);
        if (this.Exists())
            Ended.Invoke();
    }

    public override void OnFrame()
    {
        if (!IsPlaying)
            return;
        EndThoseUntil(Time); // before others begin, which may need the same objects
        for (int i = 0; i < Actions.Length && IsPlaying && _next < Actions.Length && Actions[_next].StartTime <= Time; i++)
        {
            CutsceneAction action = Actions[_next++]; // it may end the scene or even start it anew
            if (!action.Exists())
                continue;
            _running.Add(action);
            Guard.Run(action, static action => action.Trigger());
        }
        for (int i = 0; i < _running.Count; i++) // and so may this
        {
            if (_running[i].Exists())
                Guard.Run(_running[i], Time - _running[i].StartTime, static (action, time) => action.UpdateTime(time, Clock.FrameTime));
        }
        if (_next == Actions.Length && _running.TrueForAll(action => action.EndTime <= Time))
            Stop();
        else if (IsPlaying)
            Time += Clock.FrameTime;
    }

    public override void OnDisable() => Stop();

    private void EndThoseUntil(float time)
    {
        for (int i = 0; i < _running.Count; i++)
        {
            CutsceneAction action = _running[i];
            if (action.EndTime > time)
                continue;
            _running.RemoveAt(i--);
            Guard.Run(action, static action => action.End());
        }
    }

    private void Hold(bool isHeld)
    {
        foreach (CutsceneAction action in _running)
            Guard.Run(action, isHeld, static (action, isHeld) => action.Hold(isHeld));
    }
}
