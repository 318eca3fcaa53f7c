using Engine.Web;

namespace Client.Core;

public static class FreshAddress
{
    private const string LongTime = "HH:mm:ss";

    /// <summary>A web address for which no cache answers in place of the server.</summary>
    public static string Of(string url)
        => WebAddress.AddParameter(url, "time", DateTime.Now.ToString(LongTime));
}
