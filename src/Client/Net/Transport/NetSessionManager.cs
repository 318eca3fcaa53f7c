using System.Net;
using Client.Net.Buffers;
using Client.Net.Protocols;

namespace Client.Net.Transport;

/// <summary>Owns the sessions of one kind of client. Its handlers run on the threads of the network.</summary>
public abstract class NetSessionManager
{
    private readonly Lock _lock = new();
    private readonly HashSet<NetSession> _sessions = [];
    private volatile bool _isFull;

    /// <summary>Where the next connect goes.</summary>
    public string Host { get; set; } = "";

    public int Port { get; set; }

    /// <summary>Set when the host is an address and no name.</summary>
    public IPAddress? Address { get; set; }

    /// <summary>Whether too many messages wait for their owner. Until he has taken them nothing more is read, and the other side waits.</summary>
    internal bool IsFull
    {
        get => _isFull;
        set => _isFull = value;
    }

    /// <summary>Sends a message through one of this manager's own sessions; false for any other.</summary>
    public bool Send(NetSession session, Protocol protocol) => Owns(session) && session.Send(protocol);

    /// <inheritdoc cref="Send"/>
    public bool SetInputSecurity(NetSession session, string filter, Octets key) => Use(session, () => session.SetInputSecurity(filter, key));

    /// <inheritdoc cref="Send"/>
    public bool Close(NetSession session) => Use(session, session.Close);

    /// <inheritdoc cref="Send"/>
    public bool ChangeState(NetSession session, string state) => Use(session, () => session.ChangeState(state));

    /// <summary>Whether a message of a type may have so many bytes.</summary>
    public bool CheckPolicy(int type, int size) => Protocol.GetStub(type)?.AcceptsSize(size) ?? true;

    /// <summary>How messages of a type rank among others.</summary>
    public int PriorityOf(int type) => Protocol.GetStub(type)?.Priority ?? 1;

    /// <summary>What the manager calls itself in logs.</summary>
    public abstract string Identity();

    /// <summary>Where a client seems to be, for managers that know better than its socket, as behind a proxy.</summary>
    public virtual EndPoint? CheckPeerAddress(EndPoint? address) => address;

    public virtual void OnRecvProtocol(NetSession session, Protocol protocol) { }

    protected abstract void OnAddSession(NetSession session);

    protected abstract void OnDelSession(NetSession session);

    /// <summary>The connect has failed, or was given up.</summary>
    protected virtual void OnAbortSession(NetSession session) { }

    /// <summary>The session's connection stands.</summary>
    internal void AddSession(NetSession session)
    {
        lock (_lock)
            _sessions.Add(session);
        Guard.Run(session, OnAddSession);
    }

    /// <summary>The session's connection is over.</summary>
    internal void DelSession(NetSession session)
    {
        Guard.Run(session, OnDelSession);
        lock (_lock)
            _sessions.Remove(session);
    }

    internal void AbortSession(NetSession session) => Guard.Run(session, OnAbortSession);

    /// <summary>Ends all connections; what they still say reaches nobody.</summary>
    internal void CloseAll()
    {
        lock (_lock)
        {
            foreach (NetSession session in _sessions)
                session.Close();
        }
    }

    private bool Use(NetSession session, Action use)
    {
        bool isOwn = Owns(session);
        if (isOwn)
            use();
        return isOwn;
    }

    private bool Owns(NetSession session)
    {
        lock (_lock)
            return _sessions.Contains(session);
    }
}
