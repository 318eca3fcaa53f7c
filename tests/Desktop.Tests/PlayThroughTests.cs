using System.Diagnostics;
using static Desktop.Tests.Programs;

namespace Desktop.Tests;

public sealed class PlayThroughTests
{
    /// <remarks>The last picture stays as out/play.png, for whoever wants to see how the game looks.</remarks>
    [Fact]
    public async Task TheGameCanBePlayedFromLoginToTheEnd()
    {
        string saved = Directory.CreateTempSubdirectory().FullName;
        using Process server = Start(Find("src/Server", "gameserver"), ["--port", "0", "--data", saved]);
        string port = (await server.StandardOutput.ReadLineAsync())!.Split(' ')[^1];
        string program = Find("src/Desktop", "gameclient"), script = Path.Join(AppContext.BaseDirectory, "play.lua");
        (string, string)[] meeting = [("GAME_SERVER_PORT", port), ("GAME_MEETING", Path.Join(saved, "meeting"))];
        using Process game = StartOnScreen(
            program, ["--frames", "1000000", "--log", "--data", saved, "--lua", script, "--shot", Repository.PathOf("out/play.png")], meeting);
        using Process guest = Start(
            program, ["--frames", "1000000", "--data", Path.Join(saved, "guest"), "--lua", script, "--no-window"], [.. meeting, ("GAME_GUEST", "yes")]);
        Task<string> output = game.StandardOutput.ReadToEndAsync(), errors = game.StandardError.ReadToEndAsync(), guestsErrors = guest.StandardError.ReadToEndAsync();
        try
        {
            await game.WaitForExitAsync().WaitAsync(TimeSpan.FromMinutes(30)); // only ends a hang
        }
        catch (TimeoutException)
        {
            game.Kill(entireProcessTree: true);
        }
        guest.Kill(); // unless something went wrong, he has left
        await guest.WaitForExitAsync();
        server.Kill();
        await server.WaitForExitAsync();
        Directory.Delete(saved, recursive: true);
        Assert.True(
            (game.ExitCode, guest.ExitCode) == (0, 0),
            $"exit codes {game.ExitCode} and {guest.ExitCode}\n{await output}\n{await errors}\nThe guest:\n{await guestsErrors}");
        Assert.Contains("played to the end", await output);
    }

    [Fact]
    public async Task TheSmallestProgramRuns()
    {
        using Process example = StartOnScreen(Find("examples/TurningCube", "TurningCube"), ["30"]);
        Task<string> errors = example.StandardError.ReadToEndAsync();
        await example.WaitForExitAsync();
        Assert.True(example.ExitCode == 0, $"exit code {example.ExitCode}\n{await errors}");
    }
}
