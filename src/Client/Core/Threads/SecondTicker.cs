namespace Client.Core.Threads;

/// <summary>Notifies its observers once a second, on a thread of the pool.</summary>
public sealed class SecondTicker : Observable
{
    private const int Period = 1000; // milliseconds

    private readonly Timer _timer;

    private SecondTicker() => _timer = new(_ => Tick(), state: null, dueTime: 0, Period);

    public static SecondTicker Instance { get; } = new();

    private void Tick()
    {
        SetChanged();
        try
        {
            NotifyObservers();
        }
        catch (Exception error) // on a pool thread it would end the process
        {
            Engine.Log.Exception(error);
        }
    }
}
