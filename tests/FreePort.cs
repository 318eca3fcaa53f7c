using System.Net;
using System.Net.Sockets;

namespace Tests;

/// <summary>Ports that nobody uses, for servers that can't look for one themselves.</summary>
internal static class FreePort
{
    public static int Find()
    {
        using TcpListener listener = new(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>Starts a web server; a port that somebody else takes in the meantime is left to them.</summary>
    public static HttpListener Listen(out string address)
    {
        while (true)
        {
            HttpListener server = new();
            address = $"http://127.0.0.1:{Find()}/";
            server.Prefixes.Add(address);
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException)
            {
                server.Close();
            }
        }
    }
}
