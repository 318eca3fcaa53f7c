using System.Net.Sockets;
using Client.Net.Buffers;
using Client.Net.Transport;

namespace Client.Net.Protocols;

/// <summary>A message between client and server.</summary>
/// <param name="type">Its number.</param>
/// <param name="sizeLimit">Bytes that it should need at most.</param>
/// <param name="priority">Its rank among others.</param>
public abstract partial class Protocol(int type, int sizeLimit, int priority) : Marshal
{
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
