using System.Runtime.CompilerServices;
using Engine.Assets;
using Packer;

namespace Client.Tests.Tools.Plots;

/// <summary>A project folder of its own, with the converter script of the game.</summary>
public sealed class PlotFiles : IDisposable
{
    private readonly string _oldData = AppPaths.Data;

    public PlotFiles()
    {
        AppPaths.Data = Path.Join(Folder, "project/client/data");
        FolderMirror.Update([ContentPath("Tools")], AppPaths.Data + "/Tools");
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("plots").FullName;

    public string Output => Path.Join(Folder, "project/Output/data/configlua");

    public static string ContentPath(string path, [CallerFilePath] string test = "")
        => Path.GetFullPath(Path.Join(Path.GetDirectoryName(test), "../../../../content", path));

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
        WorkbookBuilder.Refresh(texts, Path.Join(Folder, "tools/ResConvert/Excel"));
    }
}
