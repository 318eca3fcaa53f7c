using System.Globalization;
using Client.Res.Files;
using Client.Skills.Acts;
using Engine;
using Engine.Assets;

namespace Tools.Plots;

/// <summary>The plot tool's way to the project's files: the designers' sheets, the assets, and the game's plots and faces.</summary>
/// <remarks>Main thread only.</remarks>
public sealed partial class PlotDataExporter : WorldSystem
{
    private List<ResPathRecord> _monsters = [];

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

    private static int? ParseId(string text)
        => int.TryParse(text, NumberStyles.AllowLeadingSign, null, out int id) ? id : null;
}
