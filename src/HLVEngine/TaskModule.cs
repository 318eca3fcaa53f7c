namespace HLVEngine;

/// <summary>The client's side of the game's tasks.</summary>
/// <remarks>
/// It keeps what the server sends and hands on what is to be sent. The rules of the tasks aren't known here, so it carries
/// none out.
/// </remarks>
public sealed class TaskModule
{
    private const int MostNotifications = 100;

    private Func<uint>? _getTime;
    private Func<int>? _getTimeZoneBias;
    private Action<byte[]>? _notifyServer;

    /// <summary>What the server has sent at the login; none before.</summary>
    public TaskData? Data { get; private set; }

    /// <summary>What it has sent since; the oldest go when there are many.</summary>
    public List<byte[]> Notifications { get; } = [];

    public void TaskSetCallBack_GetCurTime(Func<uint> callback) => _getTime = callback;

    public void TaskSetCallBack_GetTimeZoneBias(Func<int> callback) => _getTimeZoneBias = callback;

    public void TaskSetCallBack_NotifyServer(Action<byte[]> callback) => _notifyServer = callback;

    /// <summary>Takes the player's tasks, in place of earlier ones.</summary>
    public bool task_InitInterface(byte[][] parts, int initValue)
    {
        Data = new(parts, initValue, _getTime?.Invoke() ?? 0, _getTimeZoneBias?.Invoke() ?? 0);
        Notifications.Clear();
        return true;
    }

    public void task_OnServerNotify(byte[] notification)
    {
        if (Notifications.Count == MostNotifications)
            Notifications.RemoveAt(0);
        Notifications.Add(notification);
    }

    /// <summary>Sends bytes to the server's side of the tasks.</summary>
    public void NotifyServer(byte[] bytes) => _notifyServer?.Invoke(bytes);
}
