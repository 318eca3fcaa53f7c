/*
 * Times the span from a session being added to the arrival of its SessionProtocolRecord.Number
 * message, reports it through the callback and closes the session. The start time is a single
 * field of the one instance, so it belongs to the session added last.
 */
using System.Diagnostics;
using Client.Net.Protocols;
using Client.Net.Transport;

namespace Client.Net;

/// <summary>Measures how long a game server takes to greet a new connection.</summary>
public sealed class PingClient : NetClient
{
    private const uint LeastResult = 5, MostResult = 9999; // milliseconds

    private long _connectedAt;

    private PingClient() { }

    public static PingClient Instance { get; } = new();

    /// <summary>Connects; the callback gets the milliseconds as <see cref="NetEvent.PingResult"/>.</summary>
    public NetSession Connect(string host, int port)
    {
        Host = host;
        Port = port;
        return Protocol.Connect(this);
    }

    public override string Identity() => "PingClient";

    public override void OnRecvProtocol(NetSession session, Protocol protocol)
    {
        if (protocol.msgType != SessionProtocolRecord.Number)
            return;
        // Capping before the cast keeps the value within uint; the fraction is dropped. So 2.7 ms
        // becomes 2 and is reported as 5, and 12000 ms as 9999.
        var elapsed = (uint)Math.Min(Stopwatch.GetElapsedTime(_connectedAt).TotalMilliseconds, MostResult);
        Callback?.Invoke(Math.Max(elapsed, LeastResult), session, NetEvent.PingResult);
        Close(session);
    }

    protected override void OnAddSession(NetSession session)
    {
        // Taken before the base call, so the time spent there counts too.
        _connectedAt = Stopwatch.GetTimestamp();
        base.OnAddSession(session);
    }
}
