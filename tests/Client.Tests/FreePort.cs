using System.Net;
using System.Net.Sockets;

namespace Client.Tests;

internal static class FreePort
{
    /// <summary>A port that nobody uses, for servers that can't look for one themselves.</summary>
    public static int Find()
    {
        using TcpListener listener = new(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
