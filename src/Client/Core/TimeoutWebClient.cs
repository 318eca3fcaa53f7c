using Engine.Web;

namespace Client.Core;

/// <summary>Fetches the small files that the game asks for while it starts. A server can neither hold it up nor flood it.</summary>
public sealed class TimeoutWebClient
{
    /// <summary>Bytes. No list of versions comes near this.</summary>
    private const int LargestFile = 4 << 20;

    /// <summary>Milliseconds for the whole of a request.</summary>
    public int Timeout { get; set; } = 100_000;

    /// <summary>Starts a request; whoever gets it disposes of it.</summary>
    /// <exception cref="ArgumentException">It isn't an http or https address.</exception>
    public WebRequest GetWebRequest(string address) => WebRequest.Get(address, TimeSpan.FromMilliseconds(Timeout), LargestFile);
}
