using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Transport;
using Client.Timers;

namespace Client.Net.Session;

/// <summary>The connection to the game server: one at a time, with what belongs to it.</summary>
/// <remarks>Its callback runs under its lock and must not call back.</remarks>
public sealed class GameClient : NetClient
{
    private readonly Lock _lock = new();
    private NetSession? _attempt; // connecting; whatever else gets through late is closed

    // Short ids that stand for long keys, in both directions.
    private readonly Dictionary<long, int> _idByKey = [];
    private readonly Dictionary<int, long> _keyById = [];

    /// <summary>When the scripts last sent a ping, in milliseconds since 1970; 0: never on this connection.</summary>
    public double PingTime { get; private set; }

    /// <summary>When they sent the first one that has had no answer, whatever they have sent since.</summary>
    public double FirstOpenPing { get; private set; }

    /// <summary>When they last got an answer.</summary>
    public double PongTime { get; set; }

    /// <summary>Milliseconds that the last answer took.</summary>
    public double Ping { get; private set; }

    /// <summary>Packs a command: its number in 16 bits, then its fields.</summary>
    public static Octets EncodeGameData(GameDataRecord record)
    {
        using MemoryStream stream = new();
        using BinaryWriter writer = new(stream);
        writer.Write((ushort)record.Kind);
        record.Write(writer);
        writer.Flush();
        return new(stream.ToArray());
    }

    /// <summary>Unpacks a command, the reverse of <see cref="EncodeGameData"/>.</summary>
    /// <returns>None for an unknown kind, or when bytes are missing.</returns>
    public static GameDataRecord? DecodeGameData(Octets unit)
    {
        using BinaryReader reader = new(new MemoryStream(unit.getBytes(), writable: false));
        int kind = -1;
        try
        {
            kind = reader.ReadUInt16();
            if (GameDataRecord.CreateRecord((ClientMessage)kind) is not { } record)
            {
                Log.Info($"Command instance not found, type: {kind}");
                return null;
            }
            record.Read(reader);
            if (reader.BaseStream.Position != unit.Size())
                Log.Warning($"Command decode BufferLength don't match, type: {kind}");
            return record;
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            Log.Warning($"Command decode error, type: {kind}");
            return null;
        }
    }

    /// <summary>Ends what there is and begins to connect.</summary>
    public void Connect(string host, int port)
    {
        Disconnect(isDeleted: true);
        Host = host;
        Port = port;
        lock (_lock)
            _attempt = Protocol.Connect(this);
    }

    /// <summary>Ends the connection, or the attempt to get one.</summary>
    /// <param name="isDeleted">Which event to report: <see cref="NetEvent.SessionDeleted"/> or <see cref="NetEvent.Disconnected"/>.</param>
    public void Disconnect(bool isDeleted)
    {
        lock (_lock)
        {
            NetSession? attempt = _attempt;
            _attempt = null; // before its end can report itself
            attempt?.Close();
            if (Session is { } session)
            {
                session.Close();
                Session = null;
                Callback?.Invoke(null, session, isDeleted ? NetEvent.SessionDeleted : NetEvent.Disconnected);
            }
            PingTime = PongTime = 0;
        }
    }

    /// <returns>False when there is no connection.</returns>
    public bool Send(Protocol protocol) => Session is { } session && Send(session, protocol);

    /// <inheritdoc cref="Send(Protocol)"/>
    public bool SendGameData(GameDataRecord record) => Send(new GameDataMessage { data = EncodeGameData(record) });

    public void SetPing()
    {
        double now = TimeUtil.GetMillisecondsFromEpoch();
        if (PingTime <= PongTime)
            FirstOpenPing = now;
        PingTime = now;
        Log.Info("ping  SetPing()");
    }

    public void SetPong()
    {
        PongTime = TimeUtil.GetMillisecondsFromEpoch();
        Ping = PongTime - PingTime;
        Log.Info($"ping  SetPong()   m_ping = {Ping}");
    }

    public override string Identity() => "GameClient";

    /// <remarks>An error costs this message only.</remarks>
    public override void OnRecvProtocol(NetSession session, Protocol protocol) => Guard.Run(() =>
    {
        lock (_lock)
        {
            if (session == Session && Unwrap(protocol) is { } message)
                Callback?.Invoke(message, session, NetEvent.ProtocolReceived);
        }
    });

    public void SetIdKey(int id, long key) => (_keyById[id], _idByKey[key]) = (key, id);

    /// <returns>0 when there is none.</returns>
    public long GetKeyById(int id) => _keyById.GetValueOrDefault(id);

    /// <inheritdoc cref="GetKeyById"/>
    public int GetIdByKey(long key) => _idByKey.GetValueOrDefault(key);

    protected override void OnAddSession(NetSession session)
    {
        lock (_lock)
        {
            if (session != _attempt)
            {
                session.Close(); // too late: nobody waits for it any more
                return;
            }
            Log.Info("GameClient::OnAddSession");
            _attempt = null;
            Session = session;
            Callback?.Invoke(null, session, NetEvent.SessionAdded);
        }
    }

    protected override void OnDelSession(NetSession session)
    {
        lock (_lock)
        {
            if (session != Session)
                return;
            Session = null;
            Callback?.Invoke(null, session, NetEvent.SessionDeleted);
        }
    }

    protected override void OnAbortSession(NetSession session)
    {
        lock (_lock)
        {
            if (session != _attempt)
                return;
            _attempt = null;
            Callback?.Invoke(null, session, NetEvent.SessionAborted);
        }
    }

    /// <returns>The message inside a wrapper, if it is one; none when that is cut off.</returns>
    private static Protocol? Unwrap(Protocol protocol)
    {
        if (protocol.Type != WrappedMessage.Number)
            return protocol;
        WrappedMessage wrapper = new();
        wrapper.unmarshal(((CommonData)protocol).GetData());
        return Protocol.DecodeOctets(wrapper.data);
    }
}
