using System.Text.Json;
using Client.Sdk.Callbacks;
using Client.Settings;
using Engine.Device;
using static Client.Sdk.Callbacks.RQSDKCallback;

namespace Client.Sdk.Android;

/// <summary>Stands for the SDK of whatever channel the build is for. Payments cost nothing, and <see cref="SimulatedPhone.Answer"/> decides how calls end.</summary>
internal sealed class SimulatedStore : WorldSystem
{
    private const int Age = 30;

    private SdkProxyChannel _ready; // the channel whose SDK has reported that it is ready
    private int _account = 1;
    private bool _hasSwitched;

    /// <summary>The store on the phone that the game runs on.</summary>
    public static SimulatedStore Current => World.Current.System<SimulatedStore>();

    /// <summary>What the game has called last, on any simulated object.</summary>
    public string LastCall { get; set; } = "";

    private static bool IsGranted => SimulatedPhone.Answer == PhoneAnswer.Success;

    private string Player => _account == 1 ? "simulated-player" : $"simulated-player-{_account}";

    /// <summary>The one after a channel, for whoever looks through all that have an SDK.</summary>
    public static SdkProxyChannel NextChannel(SdkProxyChannel channel)
        => ChannelSdk.All.Keys.Order().FirstOrDefault(other => other > channel, ChannelSdk.All.Keys.Min());

    public void SwitchLogin()
    {
        _account++;
        _hasSwitched = true;
        if (FindReports() is { TakesRecords: false } reports)
            reports.Send(reports.Has("OnSwitchLogin") ? "OnSwitchLogin" : "OnLogout", "");
        else
            SendRecord(callbackLogoutEvent);
    }

    public void ReportRealName() => FindReports().Send("OnRealName", $"{Player}_{(IsGranted ? Age : 0)}");

    /// <summary>Adds the store to the phone.</summary>
    public void AddTo(Dictionary<string, Func<object?[], object?>> methods)
    {
        methods["login"] = methods["Login"] = methods["KiroLogin"] = _ => Answer(callbackLoginEvent, "OnLoginSuc", WriteLogin, tellsFailure: true);
        methods["logout"] = methods["Logout"] = methods["KiroLogout"] = _ => Answer(callbackLogoutEvent, "OnLogout", () => "");
        methods["pay"] = methods["paiy"] = _ => Answer(callbackPayEvent, FindReports().PaymentEntry, () => $$"""{"message":"simulated_{{Age}}"}""");
        methods["getOtherProperty"] = _ => AnswerWithRecord(callbackGetOtherProperty);
        methods["isSupportUserCenter"] = _ => AnswerWithRecord(callbackSupportUserCenter);
        methods["isSupportloginOut"] = _ => AnswerWithRecord(callbackSupportLogout);
        methods["isSupportQuestionnaire"] = arguments => AnswerWithRecord(callbackSupportQuestionnaire, level: $"{arguments[0]}");
        foreach (string method in (ReadOnlySpan<string>)["share", "getMessageReadState", "checkPromoPurchase", "consumePromoPurchase"])
            methods[method] = _ => Answer(callbackShareEvent, "OnCommonCallBack", () => WriteCommon(method), tellsFailure: true);

        methods["exit"] = _ => IsGranted ? SimulatedApp.Nothing(ClientHost.ExitGame) : null;
        foreach (string method in (ReadOnlySpan<string>)["isSupportLogout", "isSupportExit", "isSupportAccountCenter", "isZephAppInstalled", "isKiroAppInstalled"])
            methods[method] = _ => IsGranted;
        methods["GetQuestionnaireUrl"] = _ => ""; // nothing is asked at present
        methods["SDKChannel"] = _ => "simulated";
        methods["openWebPage"] = arguments => Browser.Open((string)arguments[0]!);
    }

    private static Reports FindReports()
        => ChannelSdk.All.TryGetValue(ClientHost.Instance.proxySDK, out (Type Sdk, ChannelAttribute Mark) found)
            ? new(found.Mark.Receiver, found.Mark.ReceiverName)
            : Reports.None;

    /// <param name="what">The number of the event, for channels that report records.</param>
    /// <param name="entry">The method that hears of it, for the others.</param>
    /// <param name="write">Makes the text that it gets.</param>
    /// <param name="tellsFailure">Whether that text can tell of a failure; else such a channel keeps silent then.</param>
    private object? Answer(int what, string entry, Func<string> write, bool tellsFailure = false)
    {
        Reports reports = FindReports();
        if (reports.TakesRecords)
            return AnswerWithRecord(what);
        if (_ready != ClientHost.Instance.proxySDK) // SDKs set themselves up at their first use
        {
            _ready = ClientHost.Instance.proxySDK;
            reports.Send("OnInitSuc", "");
        }
        if (IsGranted || tellsFailure)
            reports.Send(entry, write());
        else
            Log.Info($"[simulated] {SimulatedPhone.Answer}: this channel's SDK says nothing");
        return null;
    }

    private object? AnswerWithRecord(int what, string level = "0")
    {
        SendRecord(what, level);
        return null;
    }

    private void SendRecord(int what, string level = "0") => FindReports().Send("OnSdkCallback", JsonSerializer.Serialize(new
    {
        callBackEvent = what,
        code = SimulatedPhone.Answer switch
        {
            PhoneAnswer.Success => callbackMethodSuccess,
            PhoneAnswer.Failure => callbackMethodFail,
            _ => callbackMethodCancel,
        },
        msg = $"simulated {SimulatedPhone.Answer}",
        uid = Player,
        openId = Player,
        userName = Player,
        isSupport = IsGranted ? 1 : 0,
        canShow = IsGranted ? 1 : 0,
        roleLevelThreshold = level,
        channel = "simulated",
        brand = "Simulated",
        device_type = "Phone",
        net_type = SimulatedPhone.IsOnMobileData ? "4G" : "WIFI",
        device_id = DeviceInfo.UniqueId,
    }));

    private string WriteLogin()
    {
        bool isSwitch = _hasSwitched;
        _hasSwitched = false;
        return JsonSerializer.Serialize(new
        {
            isSuc = IsGranted,
            isSwitchAccount = isSwitch,
            userID = IsGranted ? Player : "",
            username = IsGranted ? Player : "",
            token = IsGranted ? Guid.NewGuid().ToString("N") : "",
            addictioninfo = $"0_0_{Age}_1996",
        });
    }

    private static string WriteCommon(string method) => JsonSerializer.Serialize(new { method, result = SimulatedPhone.Answer.ToString() });

    /// <summary>How the SDK of a channel reports.</summary>
    private sealed record Reports(Type Receiver, string ObjectName)
    {
        /// <summary>Of a build that is for no channel.</summary>
        public static Reports None { get; } = new(typeof(object), "");

        public bool TakesRecords => Receiver.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(RecordReceiver<,>);

        /// <summary>The method that hears of payments: channels spell it in two ways.</summary>
        public string PaymentEntry => Has("OnPaiySuc") ? "OnPaiySuc" : "OnPaySuc";

        public bool Has(string method) => Receiver.GetMethod(method) is not null;

        public void Send(string method, string report)
        {
            if (Has(method))
                Messages.Post(ObjectName, method, report);
            else
                Log.Info($"[simulated] no SDK of this build reports to {method}");
        }
    }
}
