using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>The game as its installer brings it: a single program, which is the server too, and beside it a folder with all else.</summary>
/// <remarks>
/// Each build has a folder of its own, whose name only its program knows. So an update that is cut off leaves a whole game:
/// the old one until the program has been replaced, the new one from then on.
/// </remarks>
internal static class InstalledGame
{
    /// <summary>Relative to the program; none where the game runs as it was built.</summary>
    private static readonly string? _folder = AppContext.GetData("Desktop.InstalledFolder") as string;

    /// <summary>Without these there would be no window, or an empty one.</summary>
    private static readonly string[] _libraries = ["SDL3.dll", "libHLVEngine.dll"];

    /// <summary>The program of its server, or none.</summary>
    public static string? Server => _folder is null ? null : Environment.ProcessPath;

    /// <summary>Has everything that lies beside a program be looked for in that folder.</summary>
    /// <exception cref="FileNotFoundException">Somebody has moved the program, or a virus scanner has taken something away.</exception>
    public static void Find()
    {
        if (_folder is null)
            return;
        string folder = Path.GetFullPath(_folder, AppContext.BaseDirectory);
        foreach (string library in _libraries.Select(file => Path.Join(folder, file)))
        {
            if (!NativeLibrary.TryLoad(library, out _)) // now: by a mere name, Windows would also take one from where the game was started
                throw new FileNotFoundException($"{library} is missing or damaged. Please install it again.");
        }
        AppContext.SetData("APP_CONTEXT_BASE_DIRECTORY", folder + Path.DirectorySeparatorChar);
    }
}
