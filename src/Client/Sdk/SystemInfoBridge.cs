using System.Net.Sockets;
using Client.Core;
using Client.Sdk.Analytics;
using Client.Sdk.Android;
using Client.Settings;
using Engine.Device;
using Engine.Web;

namespace Client.Sdk;

/// <summary>Asks the application around the game about the device and the distribution channel.</summary>
/// <remarks>Where there is no such application, the answers are those of the plain edition. It sends its reports to the component.</remarks>
[ForScripts]
public sealed class SystemInfoBridge : ScriptComponent
{
    /// <summary>Where the application expects the component.</summary>
    public const string ObjectName = "SystemInfoBridge";

    private const string PlatformFile = "config/platform.xml";
    private const string UnknownIp = "未获取到外网ip";

    private const int LargestIpPage = 64 << 10; // bytes

    private static readonly PerWorld<bool> HasNotch = new();
    private static readonly PerWorld<int> NotchHeight = new(static () => 80);
    private static readonly PerWorld<TimeSpan> IpQuestionTime = new(static () => TimeSpan.FromSeconds(2));

    private int _battery = 100; // percent

    /// <summary>Whether the display has a cut-out, which panels keep clear of.</summary>
    public static bool HASNOTCH { get => HasNotch.Value; set => HasNotch.Value = value; }

    /// <summary>Pixels.</summary>
    public static int NOTCH_HEIGHT { get => NotchHeight.Value; set => NotchHeight.Value = value; }

    /// <summary>The game stands still while it asks for its address.</summary>
    internal static TimeSpan LongestIpQuestion { get => IpQuestionTime.Value; set => IpQuestionTime.Value = value; }

    public int ANDROID_VERSION { get; set; } = 19;

    public int IOS_VERSION { get; set; } = 11;

    /// <summary>Reads the display's cut-out into the two values above; without an answer they stay.</summary>
    public static void GetNotchInfo()
    {
        if (AndroidPlayer.IsPresent && AndroidPlayer.CurrentActivity.Call("HasNotch") is string report)
            ReadNotch(report, "GetNotchInfo with return :");
    }

    public static string GetChannelId()
    {
        if (!AndroidPlayer.IsPresent)
            return "25";
        string id = AndroidPlayer.CurrentActivity.Ask<string>("GetU8Channel");
        Log.Info("GetChannelId :" + id);
        return id;
    }

    public static int GetSubChannelId()
    {
        if (!AndroidPlayer.IsPresent)
            return 0;
        int id = AndroidPlayer.CurrentActivity.Ask<int>("GetU8SubChannel");
        Log.Info($"GetSubChannelId :{id}");
        return id;
    }

    public static string GetSdkDeviceId()
    {
        if (!AndroidPlayer.IsPresent)
            return "0";
        try
        {
            string id = AndroidPlayer.CurrentActivity.Ask<string>("GetSdkDeviceId");
            Log.Info("GetSdkDeviceId :" + id);
            return id;
        }
        catch (JavaException error)
        {
            Log.Info("GetSdkDeviceId error:" + error.Message);
            return "0";
        }
    }

    /// <summary>The device's address in its own network.</summary>
    public static string GetHostIp() => AndroidPlayer.IsPresent ? AndroidPlayer.CurrentActivity.Ask<string>("getIPAddress") : "0.0.0.0";

    /// <summary>The address that servers see.</summary>
    /// <remarks>The page says it in square brackets.</remarks>
    public static string GetExtenalIpAddress_0()
    {
        string url = ClientHost.Instance.ipLookupUrl;
        if (!WebAddress.TryParse(url, out _))
            return UnknownIp;
        using WebRequest request = WebRequest.Get(url, LongestIpQuestion, LargestIpPage);
        SpinWait.SpinUntil(() => request.IsDone);
        string page = request.HasFailed ? "" : request.Text;
        int start = page.IndexOf('['), end = page.IndexOf(']');
        return start >= 0 && end > start ? page[(start + 1)..end] : UnknownIp;
    }

    /// <summary>Would look up a server's newer address; the answer is the host and "ipv4" or "ipv6" behind "&amp;&amp;".</summary>
    public static string GetIPv6(string host, string port) => host + "&&ipv4";

    /// <summary>The host to connect to and the kind of its address.</summary>
    [NotForScripts]
    public static (string Host, AddressFamily Family) getIPType(string host, string port) => ReadAddress(GetIPv6(host, port), host);

    /// <param name="brightness">From 0 to 1.</param>
    public static void SetApplicationBrightnessTo(float brightness)
    {
        if (!AndroidPlayer.IsPresent)
            return;
        IJavaObject activity = AndroidPlayer.CurrentActivity;
        activity.Call("runOnUiThread", () =>
        {
            IJavaObject window = activity.Ask<IJavaObject>("getWindow");
            IJavaObject attributes = window.Ask<IJavaObject>("getAttributes");
            attributes["screenBrightness"] = brightness;
            window.Call("setAttributes", attributes);
        });
    }

    public static void Copy2Clipboard(string text)
    {
        Log.Info("复制到剪切板:" + text);
        if (AndroidPlayer.IsPresent)
            AndroidPlayer.App.Create("com.halvorn.libs.Utils").Call("copyTextToClipboard", text);
        else
            Clipboard.Text = text;
    }

    /// <summary>Tells the service that collects crash reports whose they are.</summary>
    public static void SetCrashReportUserId(string id)
    {
        Log.Info("SetCrashReportUserId:" + id);
        Fraylo.SetUserId(id);
    }

    /// <summary>The name of the platform that this installation belongs to, such as "android" or "id_25_3".</summary>
    public static string GetPlatformId()
    {
        if (ClientHost.Instance.IsOffline)
        {
            string? value = StreamingAssetHelper.ReadAttribute(PlatformFile, "value");
            return value is null or "default" ? "android" : value;
        }
        string id = "id_" + GetChannelId();
        if (GetSubChannelId() is > 0 and int subChannel)
            id = $"{id}_{subChannel}";
        Log.Warning("GetChannelId =" + id);
        return id;
    }

    /// <summary>Milliseconds since 1970.</summary>
    public double UpdateTime() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>The battery's last known level in percent. The answer to this question counts from the next one on.</summary>
    public int UpdateBattery()
    {
        if (AndroidPlayer.IsPresent)
            AndroidPlayer.CurrentActivity.Call("getBatteryLevel");
        return _battery;
    }

    public NetworkReach UpdateNetwork() => DeviceInfo.Network;

    public int GetSystemVersion() => AndroidPlayer.IsPresent ? AndroidPlayer.CurrentActivity.Ask<int>("getSystemVersion") : 1;

    /// <summary>The application reports the battery's level.</summary>
    public void OnGetBattery(string level) => _battery = StringUtil.StringToInt(level);

    /// <summary>The application reports the display's cut-out.</summary>
    public void OnCheckNotch(string report) => ReadNotch(report, "on check notch :");

    public override void OnCreate() => GameObject.SurvivesSceneLoads = true;

    /// <param name="answer">What <see cref="GetIPv6"/> gave.</param>
    /// <param name="host">The host that was asked for, which is right unless the answer says better.</param>
    internal static (string Host, AddressFamily Family) ReadAddress(string answer, string host)
        => answer.Split("&&") is [var better, "ipv6", ..] ? (better, AddressFamily.InterNetworkV6) : (host, AddressFamily.InterNetwork);

    /// <param name="report">1 for a cut-out and its height in pixels, such as "1_80". Anything else changes nothing.</param>
    /// <param name="logTag">Goes before it in the log.</param>
    private static void ReadNotch(string report, string logTag)
    {
        if (report.Split('_') is not [var flagText, var heightText, ..]
            || !int.TryParse(flagText, out int flag)
            || !int.TryParse(heightText, out int height))
            return;
        HASNOTCH = flag == 1;
        NOTCH_HEIGHT = height;
        Log.Info($"{logTag}{flag} {height}");
    }
}
