/*
 * Passes the scripts' reports on to AnalyticsBridge, which drops them while IsOpenLogReport is off
 * and does nothing at all for purchases; an error thrown there goes on to the caller.
 */
namespace Client.Sdk.Analytics;

/// <summary>The reports that scripts make.</summary>
[ForScripts]
public static class AppLogSDKProxy
{
    public static void ReportPurchase() => AnalyticsBridge.Instance.ReportPurchase();

    public static void ReportRegister(string userId) => AnalyticsBridge.Instance.ReportRegister(userId);

    public static void ReportCreateGameRole(string roleId)
    {
        // Written even when reporting is off, since only the bridge checks that.
        Log.Info("CreateRole, ID: " + roleId);
        AnalyticsBridge.Instance.ReportCreateGameRole(roleId);
    }

    public static void ReportLevelUp(int level) => AnalyticsBridge.Instance.ReportLevelUp(level);

    public static void ReportCustomEvent(string eventName, string[] texts1, string[] texts2, string[] texts3, int[] numbers)
        => AnalyticsBridge.Instance.ReportCustomEvent(eventName, texts1, texts2, texts3, numbers);
}
