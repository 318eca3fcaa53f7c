using System.Diagnostics;
using System.Globalization;

namespace Bench;

/// <summary>The whole game, played by a script on a machine that has never seen it: how long players wait for it, and what halts it.</summary>
/// <remarks>Times are those that its main thread works, so that whatever else the machine does hardly counts.</remarks>
public sealed class GameMeasurement : Measurement
{
    private const int Rounds = 2; // the best of them counts, since disturbances only ever add time
    private const int ShownFrames = 10;

    private static readonly string Root = Path.GetFullPath(Path.Join(AppContext.BaseDirectory, "../../../.."));

    public override void Run(Report report)
    {
        report.Print("./run with nothing to build, to the first picture and back", $"{MeasureRun():N0} ms", "1,000 ms");

        Dictionary<string, double> best = [];
        for (int round = 0; round < Rounds; round++)
        {
            foreach ((string what, double time) in Play())
                best[what] = Math.Min(time, best.GetValueOrDefault(what, double.MaxValue));
        }
        best.Remove("login", out double login);
        best.Remove("ashore", out double ashore);
        report.Print("start to the login", $"{login:N0} ms", "750 ms");
        report.Print("login to the shore, shaders compiled for the first time", $"{ashore - login:N0} ms", "3,000 ms");
        report.Print("longest frames while everything happens for the first time", "", "33 ms");
        foreach ((string what, double time) in best.OrderByDescending(static frame => frame.Value).Take(ShownFrames))
            report.Print($"  {what}", $"{time:N0} ms");
    }

    /// <summary>The only one that is measured by the clock.</summary>
    private static double MeasureRun()
    {
        double best = double.MaxValue;
        for (int round = 0; round <= Rounds; round++) // the first one may build
        {
            long start = Stopwatch.GetTimestamp();
            using Process run = Start("run", ["--frames", "1"], ("DISPLAY", "none"), ("SDL_VIDEO_DRIVER", "offscreen"));
            run.StandardOutput.ReadToEnd();
            run.WaitForExit();
            best = round == 0 ? best : Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return best;
    }

    /// <summary>Plays the game once, without saved data and compiled shaders.</summary>
    /// <returns>Milliseconds until the login and until one is ashore, and the longest frame of whatever is done there.</returns>
    private static Dictionary<string, double> Play()
    {
        string saved = Directory.CreateTempSubdirectory().FullName;
        using Process server = Start("src/Server/bin/Release/net10.0/gameserver", ["--port", "0", "--data", saved]);
        string port = server.StandardOutput.ReadLine()!.Split(' ')[^1];
        // A screen of a usual size: without one, the full screen is 1024 wide, and for powers of two all shaders are compiled anew.
        using Process game = Start(
            "scripts/on_screen",
            ["1920x1080", Path.Join(Root, "src/Desktop/bin/Release/net10.0/gameclient"),
                "--frames", "60000", "--log", "--data", saved, "--lua", Path.Join(Root, "bench/first_times.lua")],
            ("GAME_SERVER_PORT", port), ("MESA_SHADER_CACHE_DIR", Path.Join(saved, "shaders")));
        Dictionary<string, double> times = [];
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split("measured ") is [_, var words] && words.Split(' ', 2) is [var time, var what])
                times[what] = double.Parse(time, CultureInfo.InvariantCulture);
        }
        game.WaitForExit();
        server.Kill();
        server.WaitForExit();
        Directory.Delete(saved, recursive: true);
        return game.ExitCode == 0 ? times : throw new InvalidOperationException($"the game ends with {game.ExitCode}");
    }

    private static Process Start(string program, string[] arguments, params (string Name, string Value)[] environment)
    {
        ProcessStartInfo start = new(Path.Combine(Root, program), arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach ((string name, string value) in environment.Append(("SDL_AUDIO_DRIVER", "dummy")))
            start.Environment[name] = value;
        Process process = Process.Start(start)!;
        process.ErrorDataReceived += static (_, line) =>
        {
            if (line.Data?.StartsWith("[warning]", StringComparison.Ordinal) == false) // the game has many, and the table would drown in them
                Console.Error.WriteLine(line.Data);
        };
        process.BeginErrorReadLine();
        return process;
    }
}
