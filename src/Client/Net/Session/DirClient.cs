using System.Collections;
using System.Text;
using Client.Core;
using Client.Net.Protocols;
using Client.Net.Transport;
using Client.Settings;
using Engine.Web;

namespace Client.Net.Session;

/// <summary>Knows the newest versions and the list of servers, as the directory tells them.</summary>
public sealed class DirClient : NetClient
{
    /// <summary>More can't be a list of servers.</summary>
    private const int MostListBytes = 16 << 20;

    /// <summary>Milliseconds that a file may take.</summary>
    private const int Timeout = 30_000;

    private volatile bool _isPending;
    private ServerListMessage _reply = new();

    internal DirClient() { }

    public static DirClient Instance => World.Current.System<Connections>().Directory;

    /// <summary>Fetches the version files below an address. Connects to nothing.</summary>
    public static void Connect(string host, int port)
    {
        SocketPoller.Init();
        RequestVersionFile(host);
    }

    public static void RequestVersionFile(string baseUrl)
    {
        Instance._isPending = true;
        ClientHost.Instance.patchWebUrl = baseUrl;
        ClientHost.Instance.StartRoutine(Instance.VersionFileRoutine(baseUrl));
    }

    /// <summary>Whether nothing is under way and neither version text has been cleared since it came.</summary>
    public bool HasReply() => !_isPending && _reply.versionXmlText != "" && _reply.versionTxtText != "";

    public void ClearReply() => _reply.versionXmlText = _reply.versionTxtText = "";

    /// <summary>The text of version.xml, or none.</summary>
    public string? GetDirVersion() => _reply.versionXmlText;

    /// <summary>The text of version.txt, or none.</summary>
    public string? GetVersionTxt() => _reply.versionTxtText;

    /// <summary>The list of servers as a text; none when it is damaged.</summary>
    public string? GetServerList()
        => _reply.packedSize <= MostListBytes && NativeZlib.Uncompress(_reply.packedList.getBytes(), (int)_reply.packedSize) is { } list
            ? Encoding.UTF8.GetString(list)
            : null;

    public override string Identity() => "DirClient";

    public override void OnRecvProtocol(NetSession session, Protocol protocol)
    {
        if (protocol.msgType != ServerListMessage.Number)
            return;
        Close(session); // its one answer has come
        _reply = (ServerListMessage)((CommonData)protocol).Open(new ServerListMessage());
        _isPending = false;
    }

    /// <summary>Whether an address is the last that was asked for: answers may come late.</summary>
    private static bool IsWanted(string baseUrl) => ClientHost.Instance.patchWebUrl == baseUrl;

    private static WebRequest RequestFresh(string url)
    {
        string address = FreshAddress.Of(url);
        Log.Info("https download = " + address);
        return new TimeoutWebClient { Timeout = Timeout }.GetWebRequest(address);
    }

    private IEnumerator VersionFileRoutine(string baseUrl)
    {
        string textUrl = WebAddress.Join(baseUrl, "version.txt"), xmlUrl = WebAddress.Join(baseUrl, "version.xml");
        using (WebRequest text = RequestFresh(textUrl))
        {
            yield return text;
            if (text.HasFailed)
                Log.Warning($"{textUrl}: {text.Error}");
            else if (IsWanted(baseUrl))
                _reply.versionTxtText = text.Text;
        }
        using WebRequest xml = RequestFresh(xmlUrl);
        yield return xml;
        if (xml.HasFailed)
            Log.Warning($"{xmlUrl}: {xml.Error}");
        else if (IsWanted(baseUrl))
        {
            _reply.versionXmlText = xml.Text;
            _isPending = false;
        }
    }
}
