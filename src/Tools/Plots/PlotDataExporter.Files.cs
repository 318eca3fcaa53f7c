using Client.Actors.Looks;
using Engine;
using Engine.Assets;
using Tools.Plots.Records;

namespace Tools.Plots;

/// <remarks>The plots and faces of the game, a configuration file each.</remarks>
public sealed partial class PlotDataExporter
{
    private const string PlotFolder = "/../../Output/data/configlua/plot_config/";
    private const string FaceFolder = "/../../Output/data/configlua/face_config/";
    private const string Import = "plotDataImport", Export = "plotDataExport";

    /// <summary>Reads a plot; none when there is none, which is logged.</summary>
    public static PlotData? LoadPlotConfig(string name) => FileOf(PlotFolder, name) is { } file ? LoadJson<PlotData>(file, Import) : null;

    /// <summary>Writes a plot to the file of its id; false after a failure, which is logged.</summary>
    public static bool SavePlotConfig(PlotData data) => Save(data, PlotFolder, data.id.ToString());

    public static string[] ListPlotConfigs() => ListFiles(PlotFolder);

    /// <summary>Reads an expression; none when there is none, which is logged.</summary>
    public static PlayerFaceData? LoadFaceConfig(string name) => FileOf(FaceFolder, name) is { } file ? LoadJson<PlayerFaceData>(file, Import) : null;

    /// <summary>Writes an expression; false after a failure, which is logged.</summary>
    public static bool SaveFaceConfig(PlayerFaceData data, string name) => Save(data, FaceFolder, name);

    /// <summary>The names of all expressions.</summary>
    public static string[] ListFaceConfigs() => ListFiles(FaceFolder);

    private static bool Save(object record, string folder, string name)
    {
        if (FileOf(folder, name) is not { } file)
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        if (!ExportJson(record, file, Export))
            return false;
        ProjectContent.Save(Path.Join("data/configlua", Path.GetFileName(Path.TrimEndingDirectorySeparator(folder)), name + ".lua"), _ => File.ReadAllText(file));
        return true;
    }

    /// <returns>None for a name that leads out of the folder, which is logged.</returns>
    private static string? FileOf(string folder, string name)
    {
        string file = $"{AppPaths.Data}{folder}{name}.lua";
        if (SafeFile.IsBelow(AppPaths.Data + folder, file))
            return file;
        Log.Error($"no file can have the name \"{name}\"");
        return null;
    }

    private static string[] ListFiles(string folder)
    {
        folder = AppPaths.Data + folder;
        return Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, "*.lua", SearchOption.AllDirectories).Select(file => Path.GetFileNameWithoutExtension(file))]
            : [];
    }
}
