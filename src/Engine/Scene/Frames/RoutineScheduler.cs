using System.Collections;

namespace Engine.Scene.Frames;

/// <summary>Steps all routines once a frame.</summary>
internal sealed class RoutineScheduler
{
    private readonly List<Routine> _routines = [];

    public double GameTime => Clock.ExactTime;

    public Routine Start(ScriptComponent owner, IEnumerator steps)
    {
        ArgumentNullException.ThrowIfNull(steps);
        if (owner.IsGone)
            throw new DestroyedObjectException(owner);
        Routine routine = new(this, owner, steps);
        owner.HasRoutines = true;
        _routines.Add(routine); // before its first step, which may switch the owner off
        routine.Step();
        return routine;
    }

    public void StopAll(ScriptComponent owner)
    {
        owner.HasRoutines = false;
        for (int i = 0; i < _routines.Count; i++)
        {
            if (_routines[i].Owner == owner)
                _routines[i].Stop();
        }
    }

    /// <summary>Steps the routines that wait for a frame, for time or for an operation.</summary>
    public void RunFrame() => Run(atFrameEnd: false);

    public void RunFrameEnd() => Run(atFrameEnd: true);

    private void Run(bool atFrameEnd)
    {
        int end = _routines.Count, kept = 0;
        for (int i = 0; i < end; i++)
        {
            Routine routine = _routines[i];
            if (routine.WaitsForFrameEnd == atFrameEnd && routine.IsDue(GameTime))
                routine.Step();
            if (!routine.IsDone)
                _routines[kept++] = routine;
        }
        _routines.RemoveRange(kept, end - kept);
    }
}
