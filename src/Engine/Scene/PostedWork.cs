namespace Engine.Scene;

/// <summary>What threads hand over to the world that they work for. Once it has ended, nothing of it runs any more.</summary>
internal sealed class PostedWork
{
    private readonly Queue<(Action Work, IDisposable? Held)> _waiting = new(); // also the lock
    private bool _hasEnded;

    /// <inheritdoc cref="MainThread.Post"/>
    public void Add(Action work, IDisposable? held = null)
    {
        lock (_waiting)
        {
            if (!_hasEnded)
            {
                _waiting.Enqueue((work, held));
                return;
            }
        }
        held?.Dispose();
    }

    /// <summary>Runs all that waits.</summary>
    /// <param name="withFollowing">Whether what it posts itself follows at once, or in the next frame.</param>
    public void Run(bool withFollowing = true)
    {
        int left = withFollowing ? int.MaxValue : _waiting.Count;
        for (; left > 0 && _waiting.Count > 0 && TryTake(out var next); left--) // mostly there is nothing, so no lock either
            Guard.Run(next.Work);
    }

    /// <summary>Drops what waits, and whatever comes later.</summary>
    public void End()
    {
        lock (_waiting)
            _hasEnded = true;
        while (TryTake(out var next))
            next.Held?.Dispose();
    }

    private bool TryTake(out (Action Work, IDisposable? Held) next)
    {
        lock (_waiting)
            return _waiting.TryDequeue(out next);
    }
}
