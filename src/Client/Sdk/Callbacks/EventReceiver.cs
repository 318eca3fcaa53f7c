using System.Runtime.CompilerServices;
using Client.Core;

namespace Client.Sdk.Callbacks;

/// <summary>A receiver with a method for each kind of report. The scripts get its number and its text.</summary>
/// <typeparam name="TSelf">The receiver's own class.</typeparam>
public abstract class EventReceiver<TSelf> : SdkCallbackReceiver where TSelf : EventReceiver<TSelf>, INamedReceiver
{
    /// <summary>The only receiver of its class, made when its object isn't there; none when the object is somebody else's.</summary>
    public static TSelf? InitCallback()
    {
        Log.Info("Callback->InitCallback");
        return Singleton<TSelf>.Current ??= GameObject.Find(TSelf.Names.ObjectName) is { } found ? found.GetComponent<TSelf>() : Create<TSelf>(TSelf.Names);
    }

    public virtual void OnInitSuc() => LogEntry();

    public void OnLoginSuc(string payload) => Report(SdkCallbackEvent.Login, payload);

    public void OnLogout() => Report(SdkCallbackEvent.Logout);

    protected static void LogReport(string payload) => LogReport(TSelf.Names, payload);

    protected static void LogEntry(string payload = "", [CallerMemberName] string method = "") => Log.Secret(LogKind.Log, "Callback->" + method, payload);

    /// <summary>Logs who has been called with what, and passes it on.</summary>
    protected void Report(SdkCallbackEvent sdkEvent, string payload = "", [CallerMemberName] string method = "")
    {
        LogEntry(payload, method);
        Forward(sdkEvent, payload);
    }

    protected virtual void Forward(SdkCallbackEvent sdkEvent, string payload)
    {
        LogReport(payload);
        CallScripts((int)sdkEvent, payload);
    }
}
