using System.Collections.Immutable;

namespace Client.Core.Threads;

/// <summary>Something that tells its observers when it has changed. Any thread.</summary>
public abstract class Observable
{
    private ImmutableList<IObserver> _observers = [];
    private volatile bool _hasChanged;

    /// <summary>Registers an observer; a second time changes nothing.</summary>
    public void AddObserver(IObserver observer)
    {
#pragma warning disable CA2208 // callers know the argument by this name
        if (observer is null)
            throw new ArgumentNullException("Observer", "Add null observer");
#pragma warning restore CA2208
        ImmutableInterlocked.Update(ref _observers, list => list.Contains(observer) ? list : list.Add(observer));
    }

    /// <summary>Tells all observers, the last registered first, if there is news since the last call.</summary>
    public void NotifyObservers(object? argument = null)
    {
        if (!Interlocked.Exchange(ref _hasChanged, false))
            return;
        foreach (IObserver observer in _observers.Reverse())
            observer.Notify(this, argument);
    }

    public bool HasChanged() => _hasChanged;

    public int CountObservers() => _observers.Count;

    /// <summary>Notes that there is news for the observers.</summary>
    protected void SetChanged() => _hasChanged = true;
}
