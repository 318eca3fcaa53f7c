using System.Collections;
using System.Net;
using System.Net.Sockets;
using System.Xml;
using Client.Core;
using Client.Net.Transport;
using Client.Settings;
using Client.Update.Panels;
using Engine.Assets;
using Engine.Device;
using Engine.Web;
using WebRequest = Engine.Web.WebRequest;

namespace Client.Update.Program;

/// <remarks>What the publisher has set for this platform, and whether the player is a store's reviewer.</remarks>
public sealed partial class GameUpdater
{
    private const string ConfigFolder = "/vd_patch/lv_x_patch/channel_config";

    /// <summary>Milliseconds that one request may take.</summary>
    private const int RequestTimeout = 30_000;

    /// <summary>Seconds after which a configuration is asked for again.</summary>
    private const float ConfigTimeout = 2f;

    /// <summary>Seconds between the first two tries to learn the own address.</summary>
    private const float AddressTimeout = 1f;

    /// <summary>Seconds that the start waits for the own address, which only tells store reviewers from players.</summary>
    private const float AddressPatience = 5f;

    /// <summary>Bytes. A longer answer is a page of somebody who is in the way.</summary>
    private const int LongestAddress = 100;

    /// <summary>Seconds to which the time between two tries grows while nobody waits for the answer.</summary>
    private const float LongestPause = 120f;

    private bool _awaitsServer;

    /// <summary>Whether the address of <see cref="ClientHost.ConfigServer"/> is still to come.</summary>
    public static bool AwaitsServer { get => Running._awaitsServer; set => Running._awaitsServer = value; }

    /// <summary>Downloads the platform configuration; asks until there is an answer, or the player wants to play without.</summary>
    /// <param name="outcome">Failed: he plays without. Expansion packs can be fetched all the same once the server is back.</param>
    public static IEnumerator DownloadPlatformConfig(StepResult<UpdateOutcome> outcome)
    {
        ClientHost host = ClientHost.Instance;
        outcome.value = UpdateOutcome.Unset;
        PlatformConfig.Forget();
        string folder = DeviceInfo.Platform switch
        {
            PlatformKind.Android => "/android",
            PlatformKind.IPhone => "/ios",
            _ => "/default",
        };
        string file = $"{ConfigFolder}{folder}/all_platform_config_{PlatformConfig.GetPlatformId()}.xml", path = host.AssetsPath + "/all_platform_config.xml";
        Log.Info($"StartDownloadPlatformConfig ={file},{path}");
        if (host.IsOffline)
            yield break;
        if (AwaitsServer)
            host.ConfigServer = ""; // that of the build is for players
        using ServerWait wait = new();
        while (!PlatformConfig.IsDownloaded)
        {
            string server = host.ConfigServer;
            host.StartRoutine(DownloadPlatformConfig(file, path));
            for (float end = Clock.RealTime + ConfigTimeout; !PlatformConfig.IsDownloaded && host.ConfigServer == server && Clock.RealTime < end;)
            {
                if (server.Length == 0 && !AwaitsServer || !wait.GoesOn())
                {
                    outcome.value = UpdateOutcome.Failed;
                    host.StartRoutine(KeepAskingForConfig(file, path));
                    yield break;
                }
                yield return null;
            }
            if (!PlatformConfig.IsDownloaded && host.ConfigServer == server)
                Log.Warning($"StartDownloadPlatformConfig time out ={server},{path}");
        }
    }

    private static IEnumerator KeepAskingForConfig(string file, string path)
    {
        UpdateFlow.ListPacks(); // installed ones are there all the same
        for (float pause = ConfigTimeout; !PlatformConfig.IsDownloaded; pause = Math.Min(pause * 2f, LongestPause))
        {
            yield return DownloadPlatformConfig(file, path);
            for (float end = Clock.RealTime + pause; !PlatformConfig.IsDownloaded && Clock.RealTime < end;)
                yield return null;
        }
        UpdateFlow.ListPacks();
    }

    /// <summary>Tries once, if there is a server to ask; whoever waits watches <see cref="PlatformConfig.IsDownloaded"/>.</summary>
    private static IEnumerator DownloadPlatformConfig(string file, string path)
    {
        string server = ClientHost.Instance.ConfigServer;
        if (server.Length == 0)
            yield break;
        if (!server.Contains("://", StringComparison.Ordinal))
            server = "http://" + server;
        string address = FreshAddress.Of(WebAddress.Join(server, file));
        Log.Info("DownLoadUrlFileToLocalFile download = " + address);
        using WebRequest request = Fetch(address);
        yield return request;
        if (PlatformConfig.IsDownloaded) // an earlier or a later request was faster
            yield break;
        if (request.HasFailed)
        {
            Log.Warning(request.Error);
            yield break;
        }
        try
        {
            PlatformConfig.Take(SafeXml.Parse(request.Text));
        }
        catch (XmlException error)
        {
            Log.Warning("download exception:" + error.Message);
            yield break;
        }
        if (!Guard.TryOnDisk($"{path} can't be written", () => SafeFile.Write(path, request.Bytes)))
            yield break; // it counts in this run all the same
        ClientHost.Instance.platform_config_path_by_web = path;
        Log.Info(" DownLoadPlatformConfigToLocalFile filePath =" + path);
    }

    /// <summary>Marks the run as a reviewer's when the configuration names the player's address or this build.</summary>
    public static IEnumerator CheckReviewIpRule()
    {
        ClientHost host = ClientHost.Instance;
        if (PlatformConfig.GetConfig("ip_rule") is { } ipRule)
        {
            string rule = ipRule.Attribute("rule")?.Value ?? "";
            if (ipRule.Attribute("getipurl")?.Value is { } url && WebAddress.TryParse(url, out _))
            {
                Routine question = host.StartRoutine(AskForAddress(host, url, rule));
                using ServerWait wait = new();
                for (float end = Clock.RealTime + AddressPatience; !question.IsDone && Clock.RealTime < end;)
                {
                    wait.ShowBackground();
                    yield return null;
                }
            }
            else
            {
                Log.Warning("未配置获取本机IP的url");
                CheckAddress(host, rule);
            }
        }
        if (!host.isIosReview && PlatformConfig.GetConfig("ios_review") is { } review)
        {
            host.isIosReview = review.Attribute("reviewbuildnum")?.Value == host.BuildNum;
            Log.Info($"检查是否为提审Build号,{host.isIosReview}");
        }
    }

    private static WebRequest Fetch(string address) => new TimeoutWebClient { Timeout = RequestTimeout }.GetWebRequest(address);

    /// <summary>Asks until there is an answer. A late one still counts for whatever asks after it.</summary>
    private static IEnumerator AskForAddress(ClientHost host, string url, string rule)
    {
        for (float pause = AddressTimeout; host.localIp.Length == 0; pause = Math.Min(pause * 2f, LongestPause))
        {
            string address = FreshAddress.Of(url);
            Log.Info("获取本机IP的url为 = " + address);
            using WebRequest request = Fetch(address);
            yield return request;
            if (!request.HasFailed && request.Bytes.Length <= LongestAddress)
                host.localIp = request.Text.Trim();
            if (host.localIp.Length > 0)
                break;
            Log.Warning($"获取本机IP超时 ={url} {request.Error}");
            for (float end = Clock.RealTime + pause; Clock.RealTime < end;)
                yield return null;
        }
        Log.Info("获取本机IP为 =" + host.localIp);
        CheckAddress(host, rule);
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

    /// <summary>An address as a number, its first byte highest; none when the text isn't one.</summary>
    private static long? ToNumber(string text)
        => IPAddress.TryParse(text, out IPAddress? address) && address.AddressFamily == AddressFamily.InterNetwork
            ? IpAddressHelper.ToInt64(address)
            : null;
}
