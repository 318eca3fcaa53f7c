using Engine.Web;

namespace Client.Core;

public static class RandomStringHelper
{
    /// <summary>Adds a random number to a web address, so that no cache answers in place of the server.</summary>
    public static string AddRandomQuery(string url)
        => WebAddress.AddParameter(url, "r", $"{Random.Shared.Next()}");
}
