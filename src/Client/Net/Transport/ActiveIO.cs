using System.Net;
using System.Net.Sockets;
using Client.Sdk;

namespace Client.Net.Transport;

/// <summary>Connects a session to the host of its manager.</summary>
public static class ActiveIO
{
    private const int SocketBufferSize = 65535;

    /// <summary>Begins to connect. The manager hears of the end: the session is added or aborted.</summary>
    /// <remarks>How long to wait is up to the owner, who closes the session when it has had enough.</remarks>
    public static void Open(NetSession session)
    {
        NetSessionManager manager = session.Manager;
        Log.Info("ActiveIO::Open");
        Log.Info(manager.Address is null
            ? $"ActiveIO new 2: {manager.Host} == {manager.Port}"
            : $"ActiveIO new 1: {manager.Address} {manager.Port}");
        (string host, IPAddress? address, int port) = (manager.Host, manager.Address, manager.Port); // the next connect changes them
        _ = Task.Run(() => Connect(session, host, address, port));
    }

    private static async Task Connect(NetSession session, string host, IPAddress? address, int port)
    {
        Socket? socket = null;
        try
        {
            EndPoint server = address is null ? FindServer(host, port) : new IPEndPoint(address, port);
            Log.Info($"address family :{server.AddressFamily}");
            socket = new(server.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
            socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            socket.SendBufferSize = socket.ReceiveBufferSize = SocketBufferSize;
            await socket.ConnectAsync(server, session.Closing);
            session.Closing.ThrowIfCancellationRequested(); // given up in the last moment
            SocketPoller.Register(new GameConnection(socket, session));
        }
        catch (Exception error)
        {
            if (error is SocketException { SocketErrorCode: var code })
                Log.Info($"Connect failed, error code {(int)code} ({code})");
            else if (error is ArgumentException)
                Log.Warning($"\"{host}\", port {port}, is no server's address: {error.Message}");
            else if (error is not OperationCanceledException)
                Log.Exception(error);
            socket?.Dispose();
            session.Manager.AbortSession(session);
        }
    }

    private static DnsEndPoint FindServer(string host, int port)
    {
        (string better, AddressFamily family) = SystemInfoBridge.getIPType(host, port.ToString());
        return new(better, port, family);
    }
}
