using System.Net;
using Client.Net.Protocols;
using Client.Net.Transport;
using Client.Timers;

namespace Client.Net.Session;

/// <summary>The scripts' way to the game server: they connect, answer its handshake, send messages and fetch what has come.</summary>
/// <remarks>Belongs to the main thread; the threads of the network only leave messages and events in it.</remarks>
[ForScripts(OnlyMarked = true)]
public sealed partial class VXGameSession
{
    /// <summary>Seconds that a connect may take.</summary>
    private const float ConnectLimit = 5f;

    /// <summary>Bytes of messages that may wait for the scripts, many times what comes while a level loads.</summary>
    private const int MostWaiting = 32 << 20;

    /// <summary>Messages that may wait: the scripts get them all in one frame, which must not hold up the picture.</summary>
    private const int MostMessages = 2000;

    private readonly Dictionary<int, int> _sendFilter = [];
    private readonly Lock _receivedLock = new();
    private List<CommonData> _received = []; // filled by the network
    private List<CommonData> _handedOut = [];
    private int _waiting; // bytes of what the network has filled in
    private volatile bool _isConnected;
    private string? _userName;
    private string? _password;

    internal VXGameSession() => NetMan.SetCallback(IOCallBack);

    public static VXGameSession Instance => World.Current.System<Connections>().Game;

    /// <summary>The kinds of game data that the scripts read themselves, each under its own number.</summary>
    public static Dictionary<int, int> GameDataSendFilterList => Instance._sendFilter;

    public GameClient NetMan { get; } = new();

    /// <summary>The server's name or address, as the scripts gave it.</summary>
    public string IP => NetMan.Host;

    public int Port => NetMan.Port;

    /// <summary>None when the scripts gave a name.</summary>
    public IPAddress? Addr => NetMan.Address;

    public bool IsConnected => _isConnected;

    /// <summary>The number of the connection; 0: none.</summary>
    public int LinkID { get; private set; }

    /// <summary>Set by the scripts after the login.</summary>
    public ulong token { get; private set; }

    private bool HasMessages
    {
        get
        {
            lock (_receivedLock)
                return _received.Count > 0;
        }
    }

    /// <summary>Above 0 the client's own game data isn't sent to the server.</summary>
    internal float GameDataHold { get; set; }

    /// <summary>Begins to connect. The scripts learn of it by the server's challenge, or by the end of the link.</summary>
    [ForScripts]
    public void ConnectToServer(string address, int port, string userName, string password)
    {
        Log.Info($" ConnectToServer = {address} , {port}");
        (_userName, _password) = (userName, password);
        EndConnection(); // and what it had to say is no news any more
        NetMan.Address = IPAddress.TryParse(address, out IPAddress? parsed) ? parsed : null;
        _overtime.Start(OvertimeCheckId.Connect, ConnectLimit);
        SocketPoller.Init();
        NetMan.Connect(address, port);
    }

    /// <summary>Ends the connection without telling the scripts, who wanted it.</summary>
    [ForScripts]
    public void Close()
    {
        _overtime.Stop(OvertimeCheckId.Connect);
        EndConnection();
        SocketPoller.Stop();
        _userName = _password = null;
        _passwordBytes.Clear();
    }

    /// <returns>True also without a connection: scripts hear of its end elsewhere.</returns>
    public bool SendNetData(Protocol protocol) => !_isConnected || NetMan.Send(protocol);

    /// <inheritdoc cref="SendNetData"/>
    /// <remarks>Sends nothing either while game data is held back.</remarks>
    public bool SendGameData(GameDataRecord record)
        => !_isConnected || GameDataHold > 0f || NetMan.SendGameData(record);

    /// <summary>All messages since the last call, in the order of their arrival. The list is valid until the next call.</summary>
    public List<CommonData> GetProtocols()
    {
        _handedOut.Clear();
        lock (_receivedLock)
        {
            (_received, _handedOut) = (_handedOut, _received);
            CountWaiting(0);
        }
        return _handedOut;
    }

    [ForScripts]
    public void SetPing() => NetMan.SetPing();

    [ForScripts]
    public void SetPong() => NetMan.SetPong();

    public void SetToken(ulong value) => token = value;

    /// <summary>Drops the messages that nobody has fetched.</summary>
    public void ClearOldProtocols()
    {
        lock (_receivedLock)
        {
            _received.Clear();
            CountWaiting(0);
        }
    }

    /// <summary>Runs on the threads of the network.</summary>
    internal void IOCallBack(object? data, NetSession? session, NetEvent what)
    {
        if (what == NetEvent.ProtocolReceived)
        {
            AddNewProtocol((CommonData)data!);
            return;
        }
        Log.Info(what.ToString());
        if (what == NetEvent.SessionAdded)
        {
            LinkID = session!.ID;
            _lostPing = 0;
            _isConnected = true;
            _overtime.Stop(OvertimeCheckId.Connect);
        }
        else if (what == NetEvent.SessionAborted)
        {
            _overtime.Stop(OvertimeCheckId.Connect); // a server that refuses needs no patience
            ReportDisconnect(DisconnectReason.Ended);
        }
        else if (_isConnected && what != NetEvent.PingResult)
        {
            _isConnected = false;
            ReportDisconnect(what == NetEvent.LinkLost ? DisconnectReason.LinkLost : DisconnectReason.Ended);
        }
    }

    private void EndConnection()
    {
        _isConnected = false;
        NetMan.Disconnect(isDeleted: false);
        ClearOldProtocols();
        Interlocked.Exchange(ref _disconnectReason, (int)DisconnectReason.None);
        _hasWaitedToReport = false;
        _challenges = 0;
        LinkID = 0;
    }

    private void AddNewProtocol(CommonData message)
    {
        message.stamp = new(TimeUtil.GetMillisecondsFromEpoch());
        message.GetData().ReceiveTime = message.stamp.recvTime; // scripts get the stream alone
        lock (_receivedLock)
        {
            _received.Add(message);
            CountWaiting(_waiting + message.GetData().Size());
        }
    }

    private void CountWaiting(int bytes)
    {
        _waiting = bytes;
        NetMan.IsFull = bytes > MostWaiting || _received.Count >= MostMessages;
    }
}
