namespace HLVEngine.Packages;

/// <summary>Brings paths to the one form that look-ups compare.</summary>
internal static class PackagePath
{
    /// <summary>Resolves "." and "..", doubled and backward slashes; none when the path leaves its root.</summary>
    /// <remarks>The letter case stays, since loose files need it.</remarks>
    public static string? Resolve(string path)
    {
        if (path.Contains('\0'))
            return null;
        List<string> parts = [];
        foreach (string part in path.Split('/', '\\'))
        {
            if (part is "" or ".")
                continue;
            if (part != "..")
                parts.Add(part);
            else if (parts.Count == 0)
                return null;
            else
                parts.RemoveAt(parts.Count - 1);
        }
        return string.Join('/', parts);
    }

    /// <summary>The form in which packages sort and store their paths.</summary>
    public static string Fold(string resolvedPath) => resolvedPath.ToLowerInvariant();

    public static bool IsRooted(string path)
        => path.StartsWith('/') || path.StartsWith('\\') || (path.Length > 1 && path[1] == ':');
}
