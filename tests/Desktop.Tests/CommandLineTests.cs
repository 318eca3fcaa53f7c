using System.Diagnostics;
using static Desktop.Tests.Programs;

namespace Desktop.Tests;

public sealed class CommandLineTests
{
    [Theory]
    [InlineData(2, "--data", "")]
    [InlineData(2, "--size", "0x0")]
    [InlineData(1, "--size", "480x270", "--frames", "1", "--shot", "/tmp")] // a folder
    public async Task MistakesAreAnsweredAndNoCrash(int exitCode, params string[] options)
    {
        using Process game = Start("xvfb-run", ["-a", Find("src/Desktop", "gameclient"), .. options], ("SDL_AUDIO_DRIVER", "dummy"));
        Task<string> output = game.StandardOutput.ReadToEndAsync(), errors = game.StandardError.ReadToEndAsync();
        await game.WaitForExitAsync();
        Assert.True(game.ExitCode == exitCode, $"exit code {game.ExitCode}\n{await output}\n{await errors}");
    }

    /// <remarks>As when the terminal has been closed, or a full disk takes no more of the output.</remarks>
    [Fact]
    public async Task TheGameRunsOnWhenNobodyTakesItsLog()
    {
        using Process game = Start(
            "bash", ["-c", "xvfb-run -a \"$0\" --log --size 480x270 --frames 30 >/dev/full 2>&1", Find("src/Desktop", "gameclient")],
            ("SDL_AUDIO_DRIVER", "dummy"));
        await game.WaitForExitAsync();
        Assert.Equal(0, game.ExitCode);
    }
}
