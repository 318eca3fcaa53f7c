using System.Globalization;
using Engine.Device;

namespace Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record Options
{
    public const string Help = """
        Usage: ./run [options]
          --frames N      stop after N frames; exit code 1 if an error was logged
          --shot FILE     write the last frame as a PNG file
          --lua FILE      run a script once after the game has started
          --scene NAME    open a stage for developers in place of the game, see below
          --online        keep the game up to date, from the folder content/web
          --mobile-data   behave as on a phone's mobile network, where downloads cost money
          --platform NAME behave as on another machine: "android" puts a simulated phone and store around the game
          --no-window     run without window and graphics
          --data DIR      keep saved data there instead of the player's usual place; games that share it meet
          --server FILE   start this program as the game's server, which ends with the game; ./run names the local one
          --size WxH      size of the window, such as 1280x720
          --consoleoutput HOST:PORT  copy the log to a server that collects logs
          --log           show the whole log in the terminal, not only errors
          --help          show this list
        """;

    /// <summary>0: until the player closes the game.</summary>
    public int Frames { get; init; }

    public string? Shot { get; init; }

    public string? Lua { get; init; }

    /// <summary>None: the game.</summary>
    public string? Scene { get; init; }

    /// <summary>Where saved data goes; none for the player's usual place.</summary>
    public string? Data { get; init; }

    /// <summary>The program of the server that runs beside the game; none: there is no such server.</summary>
    public string? Server { get; init; } = InstalledGame.Server;

    /// <summary>Whether the game looks for updates before it starts.</summary>
    public bool IsOnline { get; init; }

    public bool IsOnMobileData { get; init; }

    public PlatformKind Platform { get; init; } = PlatformKind.WindowsPlayer;

    public bool HasWindow { get; init; } = true;

    /// <summary>None: as the screen needs it.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>Where a copy of the log goes, as host:port; none: nowhere. Empty: the option lacks its value.</summary>
    public string? ConsoleOutput { get; init; }

    /// <summary>Whether the terminal gets the whole log, not only errors.</summary>
    public bool ShowsLog { get; init; }

    public bool WantsHelp { get; init; }

    /// <exception cref="FormatException">An option is unknown or lacks its value.</exception>
    public static Options Parse(string[] arguments)
    {
        Options options = new();
        Queue<string> rest = new(arguments);
        while (rest.TryDequeue(out string? name))
        {
            options = name switch
            {
                "--frames" => options with { Frames = ReadNumber(ReadValue(name, rest)) },
                "--shot" => options with { Shot = Path.GetFullPath(ReadValue(name, rest)) },
                "--lua" => options with { Lua = Path.GetFullPath(ReadValue(name, rest)) },
                "--scene" => options with { Scene = ReadValue(name, rest) },
                "--data" => options with { Data = Path.GetFullPath(ReadValue(name, rest)) },
                "--server" => options with { Server = Path.GetFullPath(ReadValue(name, rest)) },
                "--online" => options with { IsOnline = true },
                "--mobile-data" => options with { IsOnMobileData = true },
                "--platform" => options with { Platform = ReadPlatform(ReadValue(name, rest)) },
                "--no-window" => options with { HasWindow = false },
                "--size" => options with { Size = ReadSize(ReadValue(name, rest)) },
                "--consoleoutput" => options with { ConsoleOutput = rest.TryPeek(out string? next) && !next.StartsWith("--", StringComparison.Ordinal) ? rest.Dequeue() : "" },
                "--log" => options with { ShowsLog = true },
                "--help" or "-h" => options with { WantsHelp = true },
                _ => throw new FormatException($"unknown option {name}"),
            };
        }
        if (options is { HasWindow: false, Shot: not null })
            throw new FormatException("--shot needs a window");
        return options;
    }

    private static string ReadValue(string name, Queue<string> rest)
        => rest.TryDequeue(out string? value) && value.Length > 0 && !value.StartsWith("--", StringComparison.Ordinal) ? value : throw new FormatException($"{name} needs a value");

    private static PlatformKind ReadPlatform(string text) => text switch
    {
        "desktop" => PlatformKind.WindowsPlayer,
        "android" => PlatformKind.Android,
        _ => throw new FormatException($"there is no platform \"{text}\", only desktop and android"),
    };

    private static (int Width, int Height) ReadSize(string text)
    {
        string[] sides = text.Split('x');
        return sides.Length == 2 ? (ReadNumber(sides[0]), ReadNumber(sides[1])) : throw new FormatException($"\"{text}\" isn't a size such as 1280x720");
    }

    private static int ReadNumber(string text)
        => int.TryParse(text, NumberStyles.None, null, out int number) && number > 0
            ? number
            : throw new FormatException($"\"{text}\" isn't a positive whole number");
}
