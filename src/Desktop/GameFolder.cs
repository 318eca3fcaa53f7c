using Engine.Assets;

namespace Desktop;

/// <summary>The folder "game" beside the program, which the build fills from "content".</summary>
internal static class GameFolder
{
    /// <summary>Tells the engine where the files of this run lie.</summary>
    /// <param name="savedData">Where to keep what the program writes; none for the player's usual place.</param>
    public static void Use(string? savedData)
    {
        AppPaths.Data = Path.Combine(AppContext.BaseDirectory, "game");
        AppPaths.StreamingAssets = Path.Combine(AppPaths.Data, "streamingassets");
        AppPaths.PersistentData = savedData ?? Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "gameclient");
        BuiltInResources.Mount(Path.Combine(AppPaths.Data, "builtin"));
    }
}
