namespace Client.Core.Threads;

/// <summary>Something that tells its observers when it has changed. Any thread.</summary>
public abstract class Observable
{
    private readonly Lock _lock = new();
    private readonly List<IObserver> _observers = [];
    private bool _changed;

    /// <summary>Registers an observer; a second time changes nothing.</summary>
    public void AddObserver(IObserver observer)
    {
#pragma warning disable CA2208 // callers know the argument by this name
        if (observer is null)
            throw new ArgumentNullException("Observer", "Add null observer");
#pragma warning restore CA2208
        lock (_lock)
        {
            if (!_observers.Contains(observer))
                _observers.Add(observer);
        }
    }

    /// <summary>Tells all observers, the last registered first, if there is news since the last call.</summary>
    public void NotifyObservers(object? argument = null)
    {
        IObserver[] observers;
        lock (_lock)
        {
            if (!_changed)
                return;
            observers = [.. _observers];
            _changed = false;
        }
        for (int i = observers.Length - 1; i >= 0; i--)
            observers[i].Notify(this, argument);
    }

    public bool HasChanged()
    {
        lock (_lock)
            return _changed;
    }

    public int CountObservers()
    {
        lock (_lock)
            return _observers.Count;
    }

    /// <summary>Notes that there is news for the observers.</summary>
    protected void SetChanged()
    {
        lock (_lock)
            _changed = true;
    }
}
