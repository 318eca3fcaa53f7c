namespace Client.Core.Threads;

/// <summary>Notifies its observers once a second, on a thread of the pool.</summary>
public sealed class SecondTicker : Observable
{
    private const int Period = 1000; // milliseconds

#pragma warning disable IDE0052 // a timer that nobody holds ends
    private readonly Timer _timer;
#pragma warning restore IDE0052

    private SecondTicker() => _timer = new(_ => Tick(), state: null, dueTime: 0, Period);

    public static SecondTicker Instance { get; } = new();

    private void Tick()
    {
        SetChanged();
        Engine.Guard.Run(() => NotifyObservers()); // on a pool thread an error would end the process
    }
}
