using Client.Tests.Lua;
using Packer;
using Tools;
using Tools.Plots;
using Tools.Plots.Records;

namespace Client.Tests.Tools.Plots;

/// <summary>The plots that come with the game.</summary>
public sealed class SamplePlotTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _log = new();
    private readonly PlotFiles _files = new();

    public void Dispose()
    {
        _files.Dispose();
        _log.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void PlotsNameWhatIsThereAndAreSavedAsTheyWere()
    {
        string original = Repository.PathOf("content/data/configlua");
        FolderMirror.Update([original], _files.Output);
        WorkbookBuilder.Refresh(Repository.PathOf("content/workbooks"), Workbook.Folder);
        PlotDataExporter.LoadTables();
        string[] faces = PlotDataExporter.ListFaceConfigs();
        HashSet<PlotEventType> kinds = [];
        foreach (string name in PlotDataExporter.ListPlotConfigs())
        {
            PlotData plot = PlotDataExporter.LoadPlotConfig(name)!;
            Assert.NotEqual("", PlotDataExporter.FindMonster(plot.monsterId)!.resPath);
            AssertKnown([plot.contentId], PlotDataExporter.GetLanguageText);
            AssertKnown([plot.soundRes, plot.bgmRes, plot.playerImageRes], PlotDataExporter.GetResPath);
            AssertKnown(plot.events.OfType<PlotEffectActionData>().Select(effect => effect.effectResId), PlotDataExporter.GetResPath);
            AssertKnown(plot.events.OfType<PlotSpeakOnSideActionData>().Select(aside => aside.contentId), PlotDataExporter.GetLanguageText);
            Assert.All(plot.events.OfType<PlotFaceLibActionData>(), face => Assert.Contains(face.faceConfig, faces));
            kinds.UnionWith(plot.events.Select(record => record.type));

            Assert.True(PlotDataExporter.SavePlotConfig(plot));
            Assert.Equal(File.ReadAllText($"{original}/plot_config/{name}.lua"), File.ReadAllText($"{_files.Output}/plot_config/{name}.lua"));
        }
        Assert.Equal(Enum.GetValues<PlotEventType>(), kinds.Order());
        Assert.Empty(_log.Errors);
    }

    private static void AssertKnown(IEnumerable<int> ids, Func<string, string> find)
        => Assert.All(ids.Where(id => id != 0), id => Assert.NotEqual("", find($"{id}")));
}
