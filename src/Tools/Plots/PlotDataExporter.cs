using System.Globalization;
using Client.Actors.Looks;
using Client.Res.Files;
using Client.Skills.Acts;
using Engine;
using Engine.Assets;
using Tools.Plots.Records;

namespace Tools.Plots;

/// <summary>The plot tool's way to the project's files: the designers' sheets, the assets, and the game's plots and faces.</summary>
/// <remarks>Main thread only.</remarks>
public sealed partial class PlotDataExporter : WorldSystem
{
    private const string PlotFolder = "plot_config", FaceFolder = "face_config";
    private const string Import = "plotDataImport", Export = "plotDataExport";

    private List<ResPathRecord> _monsters = [];

    /// <summary>Where the game's plots and expressions lie.</summary>
    public static string ConfigFolder => AppPaths.Data + "/../../Output/data/configlua";

    private static PlotDataExporter Running => World.Current.System<PlotDataExporter>();

    /// <summary>A text in the players' language; empty for an unknown number.</summary>
    public static string GetLanguageText(string id) => FindRow(Texts, "id", id).Get("text");

    /// <summary>The path of a resource; empty for an unknown number.</summary>
    public static string GetResPath(string id) => FindRow(Resources, "id", id).Get("res_path");

    public static string GetResPath(int id) => GetResPath(id.ToString());

    /// <summary>The number of an asset in the sheet of resources; 0 when it isn't there.</summary>
    public static int GetResPathId(EngineObject? asset)
    {
        if (asset is null || AssetKinds.PathOf(asset) is not { } file)
            return 0;
        string path = (file.EndsWith(".json", StringComparison.Ordinal) ? file[..^".json".Length] : file).Replace("Assets/", "");
        return ParseId(FindRow(Resources, "res_path", path, ignoreCase: true).Get("id")) ?? 0;
    }

    /// <summary>The asset itself, which others share: copy it. None when there is none.</summary>
    public static T? LoadAsset<T>(string path) where T : EngineObject => path.Contains('/') ? SkillActFactory.FindAsset<T>(path) : null;

    public static T? LoadAssetById<T>(string id) where T : EngineObject => LoadAsset<T>(GetResPath(id));

    public static T? LoadAssetById<T>(int id) where T : EngineObject => LoadAsset<T>(GetResPath(id));

    /// <summary>Everybody in the sheet of monsters, with the model and the name in the players' language.</summary>
    public static List<ResPathRecord> BuildMonsterList()
    {
        List<ResPathRecord> monsters = [];
        foreach (ConfigTextList row in GetTable("monster_new_cfg"))
        {
            string card = row.Get("card_id");
            if (ParseId(row.Get("id")) is { } id)
                monsters.Add(new() { id = id, resPath = GetResPath(card), name = GetLanguageText(row.Get("name_test")), cardId = ParseId(card) ?? 0 });
            else
                Log.Error($"no monster can have the number \"{row.Get("id")}\"");
        }
        return monsters;
    }

    public static List<ResPathRecord> GetMonsterList() => Running._monsters;

    public static ResPathRecord? FindMonster(int id) => Running._monsters.Find(monster => monster.id == id);

    /// <summary>Takes away what a plot has put into the scene.</summary>
    public static void DestroyObject(GameObject target) => target.Destroy();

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

    private static int? ParseId(string text)
        => int.TryParse(text, NumberStyles.AllowLeadingSign, null, out int id) ? id : null;

    /// <returns>None for a name that leads out of the folder, which is logged.</returns>
    private static string? FileOf(string folder, string name)
    {
        string file = $"{ConfigFolder}/{folder}/{name}.lua";
        if (SafeFile.IsBelow($"{ConfigFolder}/{folder}", file))
            return file;
        Log.Error($"no file can have the name \"{name}\"");
        return null;
    }

    private static string[] ListFiles(string folder)
    {
        string place = $"{ConfigFolder}/{folder}";
        return Directory.Exists(place)
            ? [.. Directory.EnumerateFiles(place, "*.lua", SearchOption.AllDirectories).Select(file => Path.GetFileNameWithoutExtension(file))]
            : [];
    }

    private static bool Save(object record, string folder, string name)
    {
        if (FileOf(folder, name) is not { } file)
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return ExportJson(record, file, Export)
            && Guard.TryOnDisk($"{name}.lua can't be saved", () => ProjectContent.Save($"data/configlua/{folder}/{name}.lua", _ => File.ReadAllText(file)));
    }
}
