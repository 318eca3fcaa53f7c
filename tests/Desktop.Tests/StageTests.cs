using System.Collections.Concurrent;
using System.Diagnostics;
using static Desktop.Tests.Programs;

namespace Desktop.Tests;

public sealed class StageTests
{
    /// <remarks>Errors that a run logs make its exit code.</remarks>
    [Fact]
    public async Task EachStageForDevelopersOpensWithoutErrors()
    {
        const string Ending = ".scene.json";
        string saved = Directory.CreateTempSubdirectory().FullName;
        ConcurrentBag<string> failures = [];
        IEnumerable<string> stages = Directory.GetFiles(Repository.PathOf("content/builtin"), "*" + Ending).Select(file => Path.GetFileName(file)[..^Ending.Length]);
        await Parallel.ForEachAsync(stages.Except(["start", "online"]), new ParallelOptions { MaxDegreeOfParallelism = 4 }, async (stage, _) =>
        {
            using Process game = StartOnScreen(
                Find("src/Desktop", "gameclient"),
                ["--scene", stage, "--lua", Path.Join(AppContext.BaseDirectory, "look.lua"), "--frames", "20000", "--log", "--size", "480x270", "--data", Path.Join(saved, stage)]);
            Task<string> output = game.StandardOutput.ReadToEndAsync(CancellationToken.None), errors = game.StandardError.ReadToEndAsync(CancellationToken.None);
            await game.WaitForExitAsync(CancellationToken.None);
            if (game.ExitCode != 0 || !(await output).Contains("the stage is open"))
                failures.Add($"{stage}: exit code {game.ExitCode}\n{await output}\n{await errors}");
        });
        Directory.Delete(saved, recursive: true);
        Assert.True(failures.IsEmpty, string.Join('\n', failures));
    }
}
