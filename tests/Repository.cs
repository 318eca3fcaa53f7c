namespace Tests;

/// <summary>What the tests and the game are made from.</summary>
internal static class Repository
{
    private static readonly string Root = Path.GetFullPath(Path.Join(AppContext.BaseDirectory, "../../../../..")); // from the folder of a built assembly

    /// <param name="path">Such as "content/lua".</param>
    public static string PathOf(string path) => Path.Join(Root, path);
}
