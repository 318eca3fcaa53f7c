namespace Client.Res;

public sealed partial class ResourceCache
{
    /// <summary>The one form of a resource path: lower case, forward slashes.</summary>
    public static string NormalizePath(string path) => path.ToLowerInvariant().Replace('\\', '/');
}
