using Engine.Assets;
using Packer;
using Tools;
using Tools.Plots;

namespace Client.Tests.Tools.Plots;

/// <summary>A project folder of its own, with the converter script of the game.</summary>
public sealed class PlotFiles : IDisposable
{
    private readonly string _oldData = AppPaths.Data;

    public PlotFiles()
    {
        AppPaths.Data = Path.Join(Folder, "project/client/data");
        FolderMirror.Update([Repository.PathOf("content/Tools")], AppPaths.Data + "/Tools");
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("plots").FullName;

    public string Output => Path.GetFullPath(PlotDataExporter.ConfigFolder);

    public void Dispose()
    {
        AppPaths.Data = _oldData;
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>Makes workbooks of texts.</summary>
    public void WriteSheets(params (string Name, string Text)[] sheets)
    {
        string texts = Directory.CreateDirectory(Path.Join(Folder, "workbooks")).FullName;
        foreach ((string name, string text) in sheets)
            File.WriteAllText(Path.Join(texts, name + ".txt"), text);
        WorkbookBuilder.Refresh(texts, Workbook.Folder);
    }
}
