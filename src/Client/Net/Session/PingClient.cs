using System.Collections.Concurrent;
using System.Diagnostics;
using Client.Net.Protocols;
using Client.Net.Transport;

namespace Client.Net.Session;

/// <summary>Measures how long game servers take to greet a new connection. Several may be asked at a time.</summary>
public sealed class PingClient : NetClient
{
    private const uint LeastResult = 5, MostResult = 9999; // milliseconds

    private readonly ConcurrentDictionary<int, long> _connectedAt = []; // by the session's number

    internal PingClient() { }

    public static PingClient Instance => World.Current.System<Connections>().Ping;

    /// <summary>Connects; the callback gets a <see cref="PingRecord"/> as <see cref="NetEvent.PingResult"/>.</summary>
    public NetSession Connect(string host, int port)
    {
        Host = host;
        Port = port;
        SocketPoller.Init(); // there may be no game connection yet
        return Protocol.Connect(this);
    }

    public override string Identity() => "PingClient";

    public override void OnRecvProtocol(NetSession session, Protocol protocol)
    {
        Log.Info($"PingClient:OnRecvProtocol. procotol type:{protocol.msgType}");
        if (protocol.msgType != (int)ServerMessage.Challenge || !_connectedAt.TryRemove(session.ID, out long start))
            return;
        var elapsed = (uint)Math.Min(Stopwatch.GetElapsedTime(start).TotalMilliseconds, MostResult);
        Callback?.Invoke(new PingRecord(Math.Max(elapsed, LeastResult)), session, NetEvent.PingResult);
        Close(session);
    }

    protected override void OnAddSession(NetSession session)
    {
        Log.Info("PingClient::OnAddSession");
        _connectedAt[session.ID] = Stopwatch.GetTimestamp();
        base.OnAddSession(session);
    }

    protected override void OnDelSession(NetSession session)
    {
        Log.Info($"PingClient::OnDelSession {session.Peer}");
        _connectedAt.TryRemove(session.ID, out _);
        if (session == Session)
            base.OnDelSession(session);
    }
}
