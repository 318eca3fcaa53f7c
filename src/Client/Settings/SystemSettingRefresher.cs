using Engine.Device;

namespace Client.Settings;

/// <summary>Decides between those who want the screen to stay on: the highest priority wins.</summary>
public sealed class SystemSettingRefresher : WorldSystem<SystemSettingRefresher>
{
    private readonly OrderedDictionary<int, SleepRequest> _requests = [];
    private int _lastId;

    /// <summary>Makes a request that changes nothing until it is set.</summary>
    public int AddRequest()
    {
        _requests.Add(++_lastId, new(0, Screen.SystemSleep));
        return _lastId;
    }

    /// <param name="id">One that isn't there is ignored.</param>
    /// <param name="priority">Higher wins.</param>
    /// <param name="sleepTimeout">Seconds, or -1 for never, or -2 for the device's own setting.</param>
    public void SetRequest(int id, int priority, int sleepTimeout)
    {
        if (!_requests.ContainsKey(id))
            return;
        _requests[id] = new(priority, sleepTimeout);
        Refresh();
    }

    public void RemoveRequest(int id)
    {
        if (_requests.Remove(id))
            Refresh();
    }

    private void Refresh()
    {
        SleepRequest best = new(0, Screen.SystemSleep);
        foreach (SleepRequest request in _requests.Values)
        {
            if (request.priority > best.priority || (request.priority == best.priority && IsStronger(request, best)))
                best = request;
        }
        Log.Info($"RefreshSystemSetting set sleepTimeout: {best.sleepTimeout} on pr {best.priority}");
        Screen.SleepTimeout = best.sleepTimeout;
    }

    /// <remarks>Between the system's setting and a time, whoever came first stays.</remarks>
    private static bool IsStronger(SleepRequest request, SleepRequest best)
        => best.sleepTimeout != Screen.NeverSleep
            && (request.sleepTimeout == Screen.NeverSleep
                || (request.sleepTimeout > 0 && best.sleepTimeout > 0 && request.sleepTimeout > best.sleepTimeout));

    private readonly record struct SleepRequest(int priority, int sleepTimeout);
}
