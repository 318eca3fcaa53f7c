using System.Diagnostics;

namespace Desktop.Tests;

public sealed class PlayThroughTests
{
    /// <summary>Where the repository lies, seen from this assembly's output folder.</summary>
    private static readonly string Root = Path.GetFullPath(Path.Join(AppContext.BaseDirectory, "../../../../.."));

    /// <remarks>The last picture stays as out/play.png, for whoever wants to see how the game looks.</remarks>
    [Fact]
    public async Task TheGameCanBePlayedFromLoginToTheEnd()
    {
        string program = Path.Join(Root, "src/Desktop", Path.GetRelativePath(Path.Join(Root, "tests/Desktop.Tests"), AppContext.BaseDirectory), "gameclient");
        string saved = Directory.CreateTempSubdirectory().FullName;
        ProcessStartInfo start = new("xvfb-run", [
            "-a", "-s", "-screen 0 1280x720x24", program, "--frames", "20000", "--data", saved,
            "--lua", Path.Join(AppContext.BaseDirectory, "play.lua"), "--shot", Path.Join(Root, "out/play.png")])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["SDL_AUDIO_DRIVER"] = "dummy" }, // a sound device that nobody hears
        };
        using Process game = Process.Start(start)!;
        Task<string> output = game.StandardOutput.ReadToEndAsync(), errors = game.StandardError.ReadToEndAsync();
        try
        {
            await game.WaitForExitAsync().WaitAsync(TimeSpan.FromMinutes(5));
        }
        catch (TimeoutException)
        {
            game.Kill(entireProcessTree: true);
        }
        Directory.Delete(saved, recursive: true);
        Assert.True(game.ExitCode == 0, $"exit code {game.ExitCode}\n{await output}\n{await errors}");
        Assert.Contains("played to the end", await output);
    }
}
