using System.Net.Sockets;
using Client.Net.Buffers;
using Client.Net.Transport;

namespace Client.Net.Protocols;

/// <summary>A message between client and server.</summary>
/// <param name="type">Its number.</param>
/// <param name="sizeLimit">Bytes that it should need at most.</param>
/// <param name="priority">Its rank among others.</param>
public abstract class Protocol(int type, int sizeLimit, int priority) : Marshal
{
    /// <summary>Every received frame becomes a message of this type; the scripts read it themselves.</summary>
    public const int ReceivedType = (int)ServerMessage.GameData;

    /// <summary>The length of a received frame, and the kind of its message.</summary>
    public const int HeaderSize = sizeof(uint) + sizeof(ushort);

    /// <summary>More can't be a message: its length is damaged, and the client would wait for the rest for ever.</summary>
    private const int MostFrameBytes = 64 << 20;

    private static readonly Dictionary<int, Protocol> Stubs = [];

    /// <summary>The kind of message that a received frame holds.</summary>
    public ushort msgType;

    /// <summary>Set when the game session gets the message.</summary>
    public ProtocolStamp stamp;

    /// <summary>Seconds that the message has waited for a worker thread.</summary>
    public long waitSeconds;

    public int Type => type;

    public int SizeLimit => sizeLimit;

    public int Priority => priority;

    /// <summary>Opens a connection to the host that the manager names.</summary>
    /// <returns>The session that the connection will have. Closing it ends the attempt.</returns>
    public static NetSession Connect(NetSessionManager manager)
    {
        NetSession session = new(manager);
        ActiveIO.Open(session);
        return session;
    }

    /// <summary>Lets clients connect to the address and port that the manager names. It owns their sessions.</summary>
    /// <exception cref="SocketException">The port is taken.</exception>
    public static TcpListenerServer Listen(NetSessionManager manager) => TcpListenerServer.Open(manager);

    /// <summary>Cuts the next frame from what a connection has received: its length, header included, its kind, its body.</summary>
    /// <returns>None until the whole frame is there.</returns>
    /// <exception cref="ProtocolException">The length is impossible, or refused.</exception>
    public static Protocol? Decode(ReceiveStream received)
    {
        if (received.remain() < HeaderSize)
            return null;
        received.Begin();
        uint length = received.unmarshal_uint();
        ushort messageType = received.unmarshal_ushort();
        received.Rollback();
        if (received.checkPolicy)
        {
            if (length is < HeaderSize or > MostFrameBytes || !received.session.AcceptsType(ReceivedType) || !received.session.Manager.CheckPolicy(ReceivedType, (int)length))
            {
                string text = $"Protocol Decode CheckPolicy Error: type={ReceivedType}, size={length}";
                Log.Info(text);
                throw new ProtocolException(text);
            }
            received.checkPolicy = false;
            received.frameSize = (int)length;
        }
        if (received.remain() < received.frameSize)
            return null;

        OctetsStream frame = new(received.frameSize);
        received.unmarshal(frame, received.frameSize);
        received.checkPolicy = true;
        return new CommonData(ReceivedType, frame) { msgType = messageType };
    }

    /// <summary>Opens a message that lies in a buffer behind its length.</summary>
    /// <returns>None when bytes are missing.</returns>
    public static Protocol? DecodeOctets(Octets octets)
    {
        try
        {
            return new CommonData(ReceivedType, OctetsStream.wrap(new OctetsStream(octets).unmarshal_Octets()));
        }
        catch (OctetsException)
        {
            Log.Info($"Protocol decode error, type {ReceivedType}");
            return null;
        }
    }

    /// <summary>Has a message speak for all of its type: how large they may be, and how they rank. The first one stays.</summary>
    /// <remarks>Before the first connection: the threads of the network read without a lock.</remarks>
    public static void Register(int type, Protocol stub) => Stubs.TryAdd(type, stub);

    public static Protocol? GetStub(int type) => Stubs.GetValueOrDefault(type);

    /// <summary>Makes an empty message of a type.</summary>
    public static Protocol Create(int type) => type == ServerListMessage.Number ? new ServerListMessage() : new CommonData(type);

    /// <summary>Hands the message to the manager of the session it came from.</summary>
    public virtual void Process(NetSessionManager manager, NetSession session) => manager.OnRecvProtocol(session, this);

    /// <summary>Whether a message of this type may have so many bytes.</summary>
    public virtual bool AcceptsSize(int size) => true;

    /// <summary>A copy that shares nothing with this message.</summary>
    public virtual Protocol Clone()
    {
        var copy = (Protocol)MemberwiseClone();
        copy.unmarshal(Encode());
        return copy;
    }

    /// <summary>Writes the fields. Nothing else is sent: no length and no type.</summary>
    public abstract OctetsStream marshal(OctetsStream stream);

    /// <summary>Reads the fields, each into a buffer of its own.</summary>
    public abstract OctetsStream unmarshal(OctetsStream stream);

    public OctetsStream Encode() => marshal(new OctetsStream());
}
