namespace Engine.Scene.Frames;

/// <summary>Calls that wait for a moment of game time and then run once, unless their owner is destroyed.</summary>
internal sealed class DelayedCalls
{
    private readonly List<Call> _calls = [];

    public void Add(EngineObject owner, Action method, float seconds)
        => _calls.Add(new(owner, method, Clock.ExactTime + Math.Max(seconds, 0f), Clock.FrameCount));

    public bool IsPending(Action method)
    {
        foreach (Call call in _calls) // written out, since a search with a condition would be garbage each time
        {
            if (call.Method == method)
                return true;
        }
        return false;
    }

    public void Cancel(Action method)
    {
        for (int i = 0; i < _calls.Count; i++)
        {
            if (_calls[i].Method == method)
                _calls[i] = default; // dropped by the next pass, which may be running
        }
    }

    public void Run()
    {
        int end = _calls.Count, kept = 0;
        for (int i = 0; i < end; i++)
        {
            Call call = _calls[i];
            if (!call.Owner.Exists())
                continue;
            if (call.Time > Clock.ExactTime || call.Frame == Clock.FrameCount)
            {
                _calls[kept++] = call;
                continue;
            }
            _calls[i] = default;
            try
            {
                call.Method();
            }
            catch (Exception error)
            {
                Log.Exception(error, call.Owner);
            }
        }
        _calls.RemoveRange(kept, end - kept);
    }

    /// <param name="Frame">The frame in which the call was asked for; it never runs in that one.</param>
    private readonly record struct Call(EngineObject Owner, Action Method, double Time, int Frame);
}
