using Client.Sdk.Android;
using Client.Settings;

namespace Client.Sdk.Analytics;

/// <summary>Reports to the services that count installations and what players do, if this build is to report at all.</summary>
/// <remarks>A report that fails is an error of its caller.</remarks>
public sealed class AnalyticsBridge : WorldSystem<AnalyticsBridge>
{
    private const string Channel = "U8";

    private static bool IsOn => ClientHost.Instance.IsOpenLogReport;

    private IJavaObject Activity => field ??= AndroidPlayer.CurrentActivity;

    public void InitTracking()
    {
        if (!IsOn)
            return;
        InstallTracker.Start(ClientHost.Instance.trackingAppKey, Channel);
        Activity.Call("initAppLog");
    }

    public void TrackLogin(string userId)
    {
        if (IsOn)
            InstallTracker.NoteLogin(userId);
    }

    public void ReportRegister(string userId)
    {
        if (!IsOn)
            return;
        Activity.Call("reportRegister");
        InstallTracker.NoteRegistration(userId);
    }

    public void ReportCreateGameRole(string roleId) => Report("reportCreateGameRole", roleId);

    public void ReportLevelUp(int level) => Report("reportLevelUp", level);

    public void ReportCustomEvent(string eventName, string[] texts1, string[] texts2, string[] texts3, int[] numbers)
        => Report("reportPardelCustomEvent", eventName, texts1, texts2, texts3, numbers);

    /// <summary>Payments are reported by the stores themselves.</summary>
    public void ReportPurchase() { }

    private void Report(string method, params object[] arguments)
    {
        if (IsOn)
            Activity.Call(method, arguments);
    }
}
