namespace Engine.Scene.Frames;

/// <summary>Calls that wait for a moment of game time and then run once, unless their owner is destroyed.</summary>
internal sealed class DelayedCalls
{
    private readonly List<Call> _calls = [];
    private readonly Dictionary<Action, Call> _latest = []; // of those that wait for a method; it leads to the earlier ones

    public void Add(EngineObject owner, Action method, float seconds)
    {
        Call call = new(owner, method, Clock.ExactTime + Math.Max(seconds, 0f), Clock.FrameCount) { Earlier = LatestOf(method) };
        _calls.Add(call);
        _latest[method] = call;
    }

    public bool IsPending(Action method) => LatestOf(method) is not null;

    public void Cancel(Action method)
    {
        _latest.Remove(method, out Call? call);
        for (; call is not null; call = call.Earlier)
            call.IsOver = true; // dropped by the next pass, which may be running
    }

    public void Run()
    {
        int end = _calls.Count, kept = 0;
        for (int i = 0; i < end; i++)
        {
            Call call = _calls[i];
            if (!call.IsOver && call.Owner.Exists())
            {
                if (call.Time > Clock.ExactTime || call.Frame == Clock.FrameCount)
                {
                    _calls[kept++] = call;
                    continue;
                }
                call.IsOver = true;
                Guard.Run(call.Method, call.Owner);
            }
            call.IsOver = true;
            LatestOf(call.Method);
        }
        _calls.RemoveRange(kept, end - kept);
    }

    /// <summary>The call that was asked for last and still waits; forgets those after it that are over.</summary>
    private Call? LatestOf(Action method)
    {
        if (!_latest.TryGetValue(method, out Call? latest))
            return null;
        Call? waiting = latest;
        while (waiting is { IsOver: true })
            waiting = waiting.Earlier;
        if (waiting is null)
            _latest.Remove(method);
        else
        {
            while (waiting.Earlier is { IsOver: true } over)
                waiting.Earlier = over.Earlier;
            _latest[method] = waiting;
        }
        return waiting;
    }

    /// <param name="Frame">The frame in which the call was asked for; it never runs in that one.</param>
    private sealed record Call(EngineObject Owner, Action Method, double Time, int Frame)
    {
        public bool IsOver { get; set; }

        /// <summary>The one before it that waits for the same method.</summary>
        public Call? Earlier { get; set; }
    }
}
