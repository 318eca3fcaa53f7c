namespace Engine.Assets;

/// <summary>Where the program's files lie. Full paths without a "/" at their end.</summary>
/// <remarks>The program sets them before the first scene loads. Until then, as in tests, they lie in a temporary folder that goes with the process.</remarks>
public static class AppPaths
{
    private static readonly Lazy<string> TemporaryFolder = new(MakeTemporaryFolder);

    /// <summary>The project's data folder, which relative resource paths and the tools start from.</summary>
    public static string Data { get => field ?? Temporary("data"); set => field = Clean(value); }

    /// <summary>What the program writes and finds again at its next start.</summary>
    public static string PersistentData { get => field ?? Temporary("saved"); set => field = Clean(value); }

    /// <summary>Raw files shipped with the program, read only.</summary>
    public static string StreamingAssets { get => field ?? Temporary("packaged"); set => field = Clean(value); }

    /// <summary>Where a part of this game keeps what it saves when nobody names another folder.</summary>
    /// <param name="part">"client" or "server".</param>
    public static string UsualFolderOf(string part) => Path.Join(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        $"{AppContext.GetData("Game.SavedDataPrefix")}{part}");

    private static string Clean(string folder)
    {
        Directory.CreateDirectory(folder);
        return Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
    }

    private static string Temporary(string name) => Clean(Path.Combine(TemporaryFolder.Value, name));

    private static string MakeTemporaryFolder()
    {
        string folder = Directory.CreateTempSubdirectory("gameclient-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        return folder;
    }
}
