namespace GameServer;

/// <summary>Carries the news of what players do as a bad network would, to see how the game takes it. Any thread.</summary>
/// <param name="delay">Milliseconds that news is under way.</param>
/// <param name="loss">How much of what can get lost never arrives, in hundredths.</param>
internal sealed class PoorNetwork(int delay, int loss)
{
    private readonly Lock _lock = new();
    private Task _last = Task.CompletedTask;

    /// <param name="canGetLost">False for what nothing else would make up for.</param>
    public void Carry(Action news, bool canGetLost = true)
    {
        if (canGetLost && Random.Shared.Next(100) < loss)
            return;
        if (delay == 0)
        {
            news();
            return;
        }
        lock (_lock)
            _last = Deliver(_last, Task.Delay(delay), news);
    }

    /// <summary>News keeps its order.</summary>
    private static async Task Deliver(Task earlier, Task journey, Action news)
    {
        await earlier;
        await journey;
        news();
    }
}
