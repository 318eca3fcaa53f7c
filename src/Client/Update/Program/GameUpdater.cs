using System.Collections;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Xml;
using System.Xml.Linq;
using Client.Core.Files;
using Client.Core;
using Client.Net.Transport;
using Client.Settings;
using Engine;
using Engine.Assets;
using Engine.Device;
using Engine.Web;
using WebRequest = Engine.Web.WebRequest;

namespace Client.Update.Program;

/// <summary>Finds out before the game starts what the publisher has set, and whether this player is a store's reviewer.</summary>
public static class GameUpdater
{
    /// <summary>The server that publishes the platform configurations of this build.</summary>
    private const string ConfigAddress = "127.0.0.1:29090/vd_patch/lv_x_patch/channel_config";

    /// <summary>Seconds after which a configuration is asked for again.</summary>
    private const float ConfigTimeout = 2f;

    /// <summary>Seconds between two tries to learn the own address.</summary>
    private const float AddressTimeout = 1f;

    /// <summary>Seconds that the start waits for the own address, which only tells store reviewers from players.</summary>
    private const float AddressPatience = 5f;

    private const string LocalVersionFile = "config/local_version.xml";

    private static int _previewVersion; // 0: nobody tries the next version out
    private static bool _isEvaluation;
    private static bool _isEvaluationUpdate;

    /// <summary>Whether the publisher has this version evaluated, as version.xml says; some panels then show less.</summary>
    public static bool GetEvaluationMode() => _isEvaluation;

    /// <summary>As <see cref="GetEvaluationMode"/>, or because this build is made for it.</summary>
    public static bool IsEvaluation() => ClientHost.Instance.ForceEvaluation || _isEvaluation;

    /// <summary>Whether versions under evaluation are updated all the same.</summary>
    public static bool GetEvaluationUpdate() => _isEvaluationUpdate;

    /// <summary>Whether this installation gets the next version's packages before the others: from the program version on that version.xml names.</summary>
    public static bool GetPreviewSwitch() => _previewVersion != 0 && GetLocalProgramVersion() >= _previewVersion;

    /// <summary>The version of the installed program; 0 when its file doesn't say.</summary>
    public static int GetLocalProgramVersion() => ToInteger(StreamingAssetHelper.ReadAttribute(LocalVersionFile, "value"));

    /// <summary>Takes the preview version and the evaluation flags from the text of version.xml.</summary>
    public static void ReadVersionFile(string text)
    {
        try
        {
            XElement version = SafeXml.Parse(text);
            _previewVersion = ToInteger(version.Attribute("preview_version")?.Value);
            if (GetPreviewSwitch())
                version = version.Element("preview") ?? version;
            _isEvaluation = version.Attribute("evaluation")?.Value == "true";
            _isEvaluationUpdate = version.Attribute("evaluation_update")?.Value == "true";
        }
        catch (XmlException error)
        {
            Log.Warning($"version.xml has format error: {error.Message}");
        }
    }

    /// <summary>Downloads the platform configuration; asks until there is an answer.</summary>
    public static IEnumerator DownloadPlatformConfig()
    {
        ClientHost host = ClientHost.Instance;
        string folder = DeviceInfo.Platform switch
        {
            PlatformKind.Android => "/android",
            PlatformKind.IPhone => "/ios",
            _ => "/default",
        };
        string url = $"http://{ConfigAddress}{folder}/all_platform_config_{PlatformConfig.GetPlatformId()}.xml";
        string path = host.AssetsPath + "/all_platform_config.xml";
        Log.Info($"StartDownloadPlatformConfig ={url},{path}");
        if (host.IsOffline)
            yield break;
        while (host.platform_config_path_by_web.Length == 0)
        {
            host.StartRoutine(DownloadPlatformConfig(url, path));
            float end = Clock.RealTime + ConfigTimeout;
            while (host.platform_config_path_by_web.Length == 0 && Clock.RealTime < end)
                yield return null;
            if (host.platform_config_path_by_web.Length == 0)
                Log.Warning($"StartDownloadPlatformConfig time out ={url},{path}");
        }
    }

    /// <summary>Tries once; whoever waits watches <see cref="ClientHost.platform_config_path_by_web"/>.</summary>
    private static IEnumerator DownloadPlatformConfig(string url, string path)
    {
        string address = FreshAddress.Of(url);
        Log.Warning("DownLoadUrlFileToLocalFile download = " + address);
        using WebRequest request = WebRequest.Get(address);
        yield return request;
        if (request.HasFailed)
        {
            Log.Info(request.Error);
            yield break;
        }
        try
        {
            SafeFile.Write(path, request.Bytes);
            ClientHost.Instance.platform_config_path_by_web = path;
            Log.Warning(" DownLoadPlatformConfigToLocalFile filePath =" + path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info("download exception:" + error);
        }
    }

    /// <summary>Marks the run as a reviewer's when the configuration names the player's address or this build.</summary>
    public static IEnumerator CheckReviewIpRule()
    {
        ClientHost host = ClientHost.Instance;
        if (PlatformConfig.GetConfig("ip_rule") is { } ipRule)
        {
            if (ipRule.Attribute("getipurl")?.Value is { } url && WebAddress.TryParse(url, out _))
            {
                host.StartRoutine(FetchLocalIp(host, url));
                float end = Clock.RealTime + AddressPatience;
                while (host.localIp.Length == 0 && Clock.RealTime < end)
                    yield return null;
            }
            else
                Log.Warning("未配置获取本机IP的url");
            if (ipRule.Attribute("rule")?.Value is { } rule)
                CheckAddress(host, rule);
        }
        if (!host.isIosReview && PlatformConfig.GetConfig("ios_review") is { } review)
        {
            host.isIosReview = review.Attribute("reviewbuildnum")?.Value == host.BuildNum;
            Log.Info($"检查是否为提审Build号,{host.isIosReview}");
        }
    }

    /// <summary>Asks until there is an answer.</summary>
    private static IEnumerator FetchLocalIp(ClientHost host, string url)
    {
        while (true)
        {
            string address = FreshAddress.Of(url);
            Log.Warning("获取本机IP的url为 = " + address);
            using (WebRequest request = WebRequest.Get(address))
            {
                yield return request;
                if (request.HasFailed)
                    Log.Info(request.Error);
                else
                {
                    host.localIp = request.Text;
                    Log.Info("获取本机IP为 =" + host.localIp);
                }
            }
            if (host.localIp.Length > 0)
                yield break;
            yield return Wait.Seconds(AddressTimeout);
            Log.Warning("获取本机IP超时 =" + url);
        }
    }

    /// <param name="host">Gets the mark.</param>
    /// <param name="rule">Addresses, and ranges of two joined by "-", between commas.</param>
    private static void CheckAddress(ClientHost host, string rule)
    {
        Log.Info("提审IP限制为 =" + rule);
        if (ToNumber(host.localIp) is not { } address)
            return;
        string[] entries = rule.Split(',');
        for (int i = 0; i < entries.Length; i++)
        {
            string[] ends = entries[i].Split('-');
            if (ToNumber(ends[0]) is not { } low || ToNumber(ends[^1]) is not { } high || address < low || address > high)
                continue;
            host.isIosReview = true;
            Log.Info($"检查为提审IP,{i}");
            return;
        }
    }

    private static int ToInteger(string? text)
        => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>An address as a number, its first byte highest; none when the text isn't one.</summary>
    private static long? ToNumber(string text)
        => IPAddress.TryParse(text, out IPAddress? address) && address.AddressFamily == AddressFamily.InterNetwork
            ? IpAddressHelper.ToInt64(address)
            : null;
}
