/*
 * Lets the poller drive a session: each pass asks what the session wants, passes readiness on to
 * it and, once its token is cancelled, takes it down.
 */
using System.Net.Sockets;

namespace Client.Net.Transport;

/// <summary>Moves bytes between a socket and its session when the poller finds the socket ready.</summary>
internal sealed class GameConnection : SocketPoller
{
    private readonly NetSession _session;

    /// <summary>Opens the session.</summary>
    public GameConnection(Socket socket, NetSession session) : base(socket)
    {
        _session = session;
        session.Peer = session.Manager.CheckPeerAddress(socket.RemoteEndPoint);
        // Comes before AddSession, so that what a handler sends there can go out at once.
        session.Attach(socket);
        session.Manager.AddSession(session);
    }

    /// <summary>
    /// Asking has effects: HandOverRest may dispatch messages left from earlier reads.
    /// </summary>
    protected override PollInterest GetInterest()
        => _session.Closing.IsCancellationRequested
            ? new(Closed: true)
            : new(WantRead: _session.HandOverRest(), WantWrite: _session.HasOutput());

    protected override void OnReadable() => _session.OnReadable(Socket);

    protected override void OnWritable() => _session.OnWritable();

    protected override bool Close()
    {
        _session.Attach(null);
        _session.Manager.DelSession(_session);
        // Lets the poller dispose the socket; false would repeat this next pass.
        return true;
    }
}
