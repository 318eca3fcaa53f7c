/*
 * Turns the aggregator's events into calls of the scripts. Forward logs the payload, stops when
 * IsHeard is false, has U8Reports read the text by the kind of event and hands the outcome to
 * CallScripts. Unreadable logins and real names end here, while other events reach the scripts
 * even without a result.
 */
using Client.Lua;
using Client.Sdk.Analytics;
using Client.Sdk.Callbacks;

namespace Client.Sdk.Aggregator;

/// <summary>Hears the aggregator's SDK. The scripts get what it reports as a <see cref="U8LoginResult"/>.</summary>
[ForScripts]
public sealed class U8SDKCallback : EventReceiver<U8SDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(u8sdk_callback)", "U8LuaCallback");

    /// <summary>The SDK is ready, and so is what counts installations.</summary>
    public override void OnInitSuc()
    {
        // The base goes first, since InitTracking lets a JavaException through, and the base's
        // part is done by then.
        base.OnInitSuc();
        AnalyticsBridge.Instance.InitTracking();
    }

    public void OnSwitchLogin() => Report(SdkCallbackEvent.Logout);

    public void OnPaySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload);

    /// <param name="payload">The player's id and age with "_" between them.</param>
    public void OnRealName(string payload) => Forward(SdkCallbackEvent.RealName, payload);

    protected override void Forward(SdkCallbackEvent sdkEvent, string payload)
    {
        LogReport(payload);
        if (!IsHeard)
            return;
        U8LoginResult? result = null;
        // A kind without a case, such as Logout, keeps the null result and still goes to the
        // scripts.
        switch (sdkEvent)
        {
            case SdkCallbackEvent.Login:
                result = U8Reports.ReadLogin(payload);
                if (result is null)
                {
                    Log.Secret(LogKind.Log, "The data parse error.", payload);
                    return;
                }
                TrackLogin(result.userID);
                break;
            case SdkCallbackEvent.PaiySuc:
                // When the text makes no sense, the error is logged and the scripts are still
                // called, with no result. A message "ok_18" gives age 18.
                if (!U8Reports.TryReadPayment(payload, out result))
                    Log.Secret(LogKind.Error, "Pay Suc data errro:", payload);
                break;
            case SdkCallbackEvent.RealName:
                // "77_18" gives id 77 and age 18; an id with a "_" of its own makes three parts
                // and so no result.
                result = U8Reports.ReadRealName(payload);
                if (result is null)
                {
                    Log.Secret(LogKind.Error, "RealName Info Error:", payload);
                    return;
                }
                break;
        }
        CallScripts((int)sdkEvent, ScriptValue.Of(result));
    }

    /// <remarks>The player gets in whatever happens to the statistics.</remarks>
    private static void TrackLogin(string? userId)
    {
        try
        {
            AnalyticsBridge.Instance.TrackLogin(userId ?? "");
        }
        catch (Exception error)
        {
            Log.Warning($"the login can't be counted: {error.Message}");
        }
    }
}
