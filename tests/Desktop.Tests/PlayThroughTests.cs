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
        using Process game = StartOnScreen(
            Find("src/Desktop", "gameclient"),
            ["--frames", "20000", "--log", "--data", saved, "--lua", Path.Join(AppContext.BaseDirectory, "play.lua"), "--shot", Repository.PathOf("out/play.png")],
            ("GAME_SERVER_PORT", port));
        Task<string> output = game.StandardOutput.ReadToEndAsync(), errors = game.StandardError.ReadToEndAsync();
        try
        {
            await game.WaitForExitAsync().WaitAsync(TimeSpan.FromMinutes(30)); // only ends a hang
        }
        catch (TimeoutException)
        {
            game.Kill(entireProcessTree: true);
        }
        server.Kill();
        await server.WaitForExitAsync();
        Directory.Delete(saved, recursive: true);
        Assert.True(game.ExitCode == 0, $"exit code {game.ExitCode}\n{await output}\n{await errors}");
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
