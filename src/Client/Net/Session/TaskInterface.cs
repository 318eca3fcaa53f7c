using Client.Core;
using Client.Timers;
using HLVEngine;

namespace Client.Net.Session;

/// <summary>Connects the task module with the game server. Scripts hand over what has come for it.</summary>
[ForScripts]
public static class TaskInterface
{
    private static readonly PerWorld<TaskModule> Modules = new(static () => new());

    internal static TaskModule Module => Modules.Value;

    /// <summary>Lets the module ask for the time and send.</summary>
    public static void Init()
    {
        Module.TaskSetCallBack_GetCurTime(() => (uint)TimeUtil.Server.GetServerGMTTime());
        Module.TaskSetCallBack_GetTimeZoneBias(TimeUtil.Server.GetTimeZoneBias);
        Module.TaskSetCallBack_NotifyServer(NotifyServer);
    }

    /// <exception cref="EndOfStreamException">The record is cut off; the module doesn't hear of it.</exception>
    public static void OnCmd_TaskData(BinaryReader reader)
    {
        TaskDataMessage message = TaskDataMessage.Read(reader);
        Module.task_InitInterface(message.Parts, message.InitValue);
    }

    /// <inheritdoc cref="OnCmd_TaskData"/>
    public static void OnCmd_HostTaskData(BinaryReader reader)
    {
        BinaryBlobRecord record = new();
        record.Read(reader);
        if (!record.IsComplete)
            throw new EndOfStreamException("the notification is cut off");
        Module.task_OnServerNotify(record.data ?? []);
    }

    private static void NotifyServer(byte[] bytes)
    {
        VXGameSession.Instance.SendGameData(new HostTaskDataMessage(bytes));
        Log.Info("NotifyServer");
    }
}
