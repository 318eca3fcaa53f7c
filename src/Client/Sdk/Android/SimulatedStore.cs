using System.Text.Json;
using Client.Sdk.Aggregator;
using Client.Sdk.Callbacks;
using Client.Settings;
using Engine.Device;

namespace Client.Sdk.Android;

/// <summary>Stands for the SDK of whatever channel the build is for: everybody may log in, and payments cost nothing.</summary>
internal static class SimulatedStore
{
    private const string Player = "simulated-player";

    /// <summary>What an SDK is told and keeps to itself.</summary>
    private static readonly string[] Notices =
    [
        "InitZeph", "InitKiro", "showFloatView", "removeFloatView", "submitGameData", "submitExtraData", "showUserCenter", "showAccountCenter",
        "biEnterGame", "biCreateRole", "getOtherProperty", "share", "startWsqService", "startCustomerService", "isSupportQuestionnaire",
        "isSupportloginOut", "isSupportUserCenter", "checkPromoPurchase", "consumePromoPurchase", "getMessageReadState", "roleLogin",
        "roleLogout", "openCafaHome", "showSDKTip", "AgreementView", "initAppLog", "reportRegister", "reportCreateGameRole", "reportLevelUp",
        "reportPardelCustomEvent",
    ];

    private static readonly Dictionary<SdkProxyChannel, Answers> Channels = new()
    {
        [SdkProxyChannel.Rquell] = Answers.AsRecords<RQSDKCallback>(),
        [SdkProxyChannel.Zephwyn] = Answers.AsRecords<ZephSDKCallback>(),
        [SdkProxyChannel.Kiro] = Answers.AsRecords<KiroSDKCallback>(),
        [SdkProxyChannel.U8] = Answers.AsEvents<U8SDKCallback>("OnPaySuc"),
        [SdkProxyChannel.Brakka] = Answers.AsEvents<BrakkaSDKCallback>("OnPaySuc"),
        [SdkProxyChannel.Korea] = Answers.AsEvents<KoreaSDKCallback>("OnPaySuc"),
        [SdkProxyChannel.Tavren] = Answers.AsEvents<TavrenSDKCallback>("OnPaiySuc"),
        [SdkProxyChannel.Solvig] = Answers.AsEvents<SolvigSDKCallback>("OnPaySuc"),
        [SdkProxyChannel.Eskar] = Answers.AsEvents<EskarSDKCallback>("OnPaiySuc"),
        [SdkProxyChannel.Morlane] = Answers.AsEvents<MorlaneSDKCallback>("OnPaiySuc"),
        [SdkProxyChannel.Vistor] = Answers.AsEvents<VistorSDKCallback>("OnPaiySuc"),
        [SdkProxyChannel.Morlane2] = Answers.AsEvents<Morlane2SDKCallback>("OnPaiySuc"),
        [SdkProxyChannel.Dunmor] = Answers.AsEvents<DunmorSDKCallback>("OnPaiySuc"),
        [SdkProxyChannel.Tavren2] = Answers.AsEvents<Tavren2SDKCallback>("OnPaiySuc"),
    };

    /// <summary>The channel whose SDK has reported that it is ready.</summary>
    private static SdkProxyChannel _ready;

    /// <summary>Adds what the SDKs of all channels answer to.</summary>
    public static void AddTo(Dictionary<string, Func<object?[], object?>> methods)
    {
        foreach (string notice in Notices)
            methods[notice] = _ => null;
        methods["login"] = methods["Login"] = methods["KiroLogin"] = _ => Answer(SdkCallbackEvent.Login);
        methods["logout"] = methods["Logout"] = methods["KiroLogout"] = _ => Answer(SdkCallbackEvent.Logout);
        methods["pay"] = methods["paiy"] = _ => Answer(SdkCallbackEvent.PaiySuc);
        methods["exit"] = _ => SimulatedApp.Nothing(ClientHost.ExitGame);
        methods["isSupportLogout"] = methods["isSupportExit"] = _ => true;
        methods["isSupportAccountCenter"] = methods["isZephAppInstalled"] = methods["isKiroAppInstalled"] = _ => false;
        methods["GetQuestionnaireUrl"] = _ => ""; // nothing is asked at present
        methods["SDKChannel"] = _ => "simulated";
        methods["openWebPage"] = arguments => Browser.Open((string)arguments[0]!);
    }

    private static object? Answer(SdkCallbackEvent happened)
    {
        if (!Channels.TryGetValue(ClientHost.Instance.proxySDK, out Answers? answers))
            throw new InvalidOperationException("this build is for no channel");
        if (!answers.TakesRecords && _ready != ClientHost.Instance.proxySDK) // they set themselves up at their first use
        {
            _ready = ClientHost.Instance.proxySDK;
            Messages.Post(answers.ObjectName, "OnInitSuc", "");
        }
        (string method, string report) = answers.TakesRecords
            ? ("OnSdkCallback", WriteRecord(happened))
            : happened switch
            {
                SdkCallbackEvent.Login => ("OnLoginSuc", WriteLogin()),
                SdkCallbackEvent.PaiySuc => (answers.PaymentEntry, """{"message":"simulated_30"}"""),
                _ => ("OnLogout", ""),
            };
        Messages.Post(answers.ObjectName, method, report);
        return null;
    }

    private static string WriteLogin() => JsonSerializer.Serialize(new
    {
        isSuc = true,
        userID = Player,
        username = Player,
        token = Guid.NewGuid().ToString("N"),
        addictioninfo = "0_0_30_1996", // a grown-up
    });

    private static string WriteRecord(SdkCallbackEvent happened) => JsonSerializer.Serialize(new
    {
        callBackEvent = happened switch
        {
            SdkCallbackEvent.Login => RQSDKCallback.callbackLoginEvent,
            SdkCallbackEvent.Logout => RQSDKCallback.callbackLogoutEvent,
            _ => RQSDKCallback.callbackPayEvent,
        },
        code = RQSDKCallback.callbackMethodSuccess,
        msg = "simulated",
        uid = Player,
        openId = Player,
    });

    /// <summary>How the SDK of a channel reports.</summary>
    private sealed record Answers(string ObjectName, bool TakesRecords, string PaymentEntry)
    {
        public static Answers AsRecords<T>() where T : INamedReceiver => new(T.Names.ObjectName, true, "");

        public static Answers AsEvents<T>(string paymentEntry) where T : INamedReceiver => new(T.Names.ObjectName, false, paymentEntry);
    }
}
