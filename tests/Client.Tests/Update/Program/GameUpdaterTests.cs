using Client.Update.Program;
using Engine.Assets;

namespace Client.Tests.Update.Program;

public sealed class GameUpdaterTests : IDisposable
{
    private static string LocalVersionFile => Path.Combine(AppPaths.StreamingAssets, "config", "local_version.xml");

    public void Dispose()
    {
        GameUpdater.ReadVersionFile("<version />");
        File.Delete(LocalVersionFile);
    }

    [Theory]
    [InlineData("150", """<version preview_version="150" evaluation="true"><preview /></version>""", true, false)]
    [InlineData("149", """<version preview_version="150" evaluation="true"><preview /></version>""", false, true)]
    [InlineData("150", """<version preview_version="0"><preview evaluation="true" /></version>""", false, false)]
    [InlineData("150", """<version preview_version="1"><preview evaluation="true" /></version>""", true, true)]
    [InlineData("none", """<version preview_version="1" />""", false, false)]
    public void PreviewStartsWithTheProgramVersionThatTheServerNames(string local, string remote, bool isPreview, bool isEvaluation)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(LocalVersionFile)!);
        File.WriteAllText(LocalVersionFile, $"""<program value="{local}" />""");
        GameUpdater.ReadVersionFile(remote);
        Assert.Equal((isPreview, isEvaluation), (GameUpdater.GetPreviewSwitch(), GameUpdater.GetEvaluationMode()));
    }

    [Fact]
    public void DeeplyNestedAnswerIsRefusedEarly()
    {
        const int levels = 200_000; // a tree of so many takes minutes
        List<string> lines = [];
        void Note(string message, string stackTrace, Engine.LogKind kind) => lines.Add(message);
        Engine.Log.ReceivedAnyThread += Note;
        GameUpdater.ReadVersionFile(string.Concat(Enumerable.Repeat("<a>", levels)) + string.Concat(Enumerable.Repeat("</a>", levels)));
        Engine.Log.ReceivedAnyThread -= Note;
        Assert.Contains(lines, line => line.Contains("nested too deeply"));
    }
}
