using Client.Update.Panels;

namespace Client.Update.Program;

/// <summary>Knows the installed resources.</summary>
public sealed class GameDataInstaller
{
    private GameDataInstaller() { }

    public static GameDataInstaller Instance { get; } = new();

    /// <summary>The version of the resources that the game runs with: those that came with the program.</summary>
    public PatchVersion LoadLocalVersion() => UpdateProgressView.GetResBaseVersion();
}
