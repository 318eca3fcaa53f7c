using System.Text;
using Client.Core;
using Client.Net.Protocols;
using Client.Net.Transport;

namespace Client.Net.Session;

/// <summary>Knows the newest versions and the list of servers, as the directory tells them.</summary>
public sealed partial class DirClient : NetClient
{
    /// <summary>More can't be a list of servers.</summary>
    private const int MostListBytes = 16 << 20;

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
}
