using System.Diagnostics;
using static Desktop.Tests.Programs;

namespace Desktop.Tests;

public sealed class CommandLineTests : IDisposable
{
    private readonly string _saved = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_saved, recursive: true);

    [Theory]
    [InlineData(2, "--data", "")]
    [InlineData(2, "--data", "--online")]
    [InlineData(2, "--size", "0x0")]
    [InlineData(1, "--frames", "1", "--shot", "/tmp")] // a folder
    public async Task MistakesAreAnsweredAndNoCrash(int exitCode, params string[] options)
        => Assert.Equal(exitCode, await Run("\"$@\"", options));

    /// <remarks>As when the terminal has been closed, or a full disk takes no more of the output.</remarks>
    [Fact]
    public async Task TheGameRunsOnWhenNobodyTakesItsLog()
        => Assert.Equal(0, await Run("\"$@\" >/dev/full 2>&1", "--log", "--frames", "30"));

    /// <returns>The exit code of the game, which a line for the shell starts as "$@".</returns>
    private async Task<int> Run(string line, params string[] options)
    {
        string[] game = [Find("src/Desktop", "gameclient"), "--data", _saved, "--size", "480x270", .. options];
        using Process shell = StartOnScreen("bash", ["-c", line, "bash", .. game]);
        await Task.WhenAll(shell.StandardOutput.ReadToEndAsync(), shell.StandardError.ReadToEndAsync());
        await shell.WaitForExitAsync();
        return shell.ExitCode;
    }
}
