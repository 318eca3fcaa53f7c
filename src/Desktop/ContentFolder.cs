using Engine.Assets;

namespace Desktop;

/// <summary>The game's own files: the folder "content" beside the program, or above it while the program is being developed.</summary>
internal static class ContentFolder
{
    /// <summary>Tells the engine where the files of this run lie.</summary>
    /// <exception cref="DirectoryNotFoundException">There is no such folder.</exception>
    public static void Use()
    {
        string content = Find();
        AppPaths.Data = content;
        AppPaths.StreamingAssets = Path.Combine(content, "packaged");
        AppPaths.PersistentData = Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "gameclient");
        BuiltInResources.Mount(Path.Combine(content, "resources"));
    }

    private static string Find()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "resources")))
                return content;
        }
        throw new DirectoryNotFoundException($"there is no folder \"content\" beside {AppContext.BaseDirectory} or above");
    }
}
