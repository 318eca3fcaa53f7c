namespace Client.Core;

public static class RandomStringHelper
{
    /// <summary>Adds a random number to a web address, so that no cache answers in place of the server.</summary>
    public static string AddRandomQuery(string url)
        => $"{url}{(url.Contains('?') ? '&' : '?')}r={Random.Shared.Next()}";
}
