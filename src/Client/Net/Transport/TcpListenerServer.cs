using System.Net;
using System.Net.Sockets;

namespace Client.Net.Transport;

/// <summary>Accepts connections and makes a session for each.</summary>
public sealed class TcpListenerServer : SocketPoller
{
    private readonly NetSessionManager _manager;
    private readonly int _mode;
    private volatile bool _isClosed;

    /// <param name="listener">Listens already.</param>
    /// <param name="manager">Owns the sessions.</param>
    /// <param name="mode">0: clients are let in. Otherwise they wait.</param>
    public TcpListenerServer(Socket listener, NetSessionManager manager, int mode = 0) : base(listener)
        => (_manager, _mode) = (manager, mode);

    /// <summary>Listens at the manager's address, or to this machine alone when it has none.</summary>
    /// <exception cref="SocketException">The port is taken.</exception>
    public static TcpListenerServer Open(NetSessionManager manager)
    {
        IPEndPoint endPoint = new(manager.Address ?? IPAddress.Loopback, manager.Port);
        Socket socket = new(endPoint.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Bind(endPoint);
            socket.Listen();
        }
        catch (SocketException)
        {
            socket.Dispose();
            throw;
        }
        return Register(new TcpListenerServer(socket, manager));
    }

    public EndPoint? LocalEndPoint => Socket.LocalEndPoint;

    /// <summary>Ends the listening; connections that stand go on.</summary>
    public void CloseListener() => _isClosed = true;

    protected override PollInterest GetInterest() => new(WantRead: _mode == 0, Closed: _isClosed);

    protected override void OnReadable()
    {
        Socket client = Socket.Accept();
        try
        {
            Register(new GameConnection(client, new NetSession(_manager)));
        }
        catch (SocketException error)
        {
            Log.Info($"a client has left at once: {error.SocketErrorCode}");
            client.Dispose();
        }
    }
}
