using System.Diagnostics.CodeAnalysis;

namespace Engine.Web;

/// <summary>Tells web addresses from other texts.</summary>
public static class WebAddress
{
    private static volatile string _endedServer = "";

    /// <summary>Whether a text is an http or https address.</summary>
    public static bool TryParse(string text, [NotNullWhen(true)] out Uri? address)
        => Uri.TryCreate(text, UriKind.Absolute, out address)
            && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);

    /// <summary>Notes that the server beside the program has ended: from now on anybody may answer at its port.</summary>
    /// <param name="server">As host:port; empty: it is there again.</param>
    public static void EndServer(string server) => _endedServer = server;

    /// <summary>To be called before each request, since addresses are kept for long.</summary>
    /// <exception cref="IOException">The server that was meant has ended.</exception>
    public static void CheckServer(Uri address)
    {
        if (address.Authority == _endedServer)
            throw new IOException($"the server at {address.Authority} has ended");
    }

    /// <summary>The address of a file in a folder, whether or not the folder's ends in "/".</summary>
    public static string Join(string folder, string file) => $"{folder.TrimEnd('/')}/{file.TrimStart('/')}";

    /// <summary>Adds a parameter, after those that the address has.</summary>
    public static string AddParameter(string url, string name, string value)
        => $"{url}{(url.Contains('?') ? '&' : '?')}{name}={Uri.EscapeDataString(value)}";
}
