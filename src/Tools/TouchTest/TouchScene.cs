using Client.Core;
using Client.Skills.Acts;
using Client.Skills.Units;
using Engine.Assets;
using Engine.Collisions;
using Engine.Input;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Tools.TouchTest;

/// <summary>Shows a model that reacts to touches, and lets artists choose the act for each of its parts.</summary>
public sealed class TouchScene : ScriptComponent
{
    private const string ModelFolder = "/arts/avatar/prefab";
    private const float Reach = 1000f;

    /// <summary>What the colliders are called that can be touched.</summary>
    private static readonly string[] touchParts =
    [
        "ui_head", "ui_chest", "ui_hand", "ui_Hip", "ui_leg", "ui_foot", "ui_add01", "ui_add02", "ui_add03", "ui_add04",
    ];

    private readonly OrderedDictionary<string, TouchAnimRecord> touchTable = []; // by model
    private SkillPreviewActorBuilder? previewUnit;

    /// <summary>The one that the model is touched through.</summary>
    public Camera? Camera;

    /// <summary>Where the model stands.</summary>
    public Transform? PlayerParent;

    /// <summary>The model to show with the next <see cref="LoadPlayer"/>.</summary>
    public string PlayerName = "";

    /// <summary>Its place among <see cref="Players"/>, noted by whoever chooses it.</summary>
    [NotSaved]
    public int PlayerIndex = -1;

    /// <summary>All models that there are.</summary>
    [NotSaved]
    public string[] Players = [];

    /// <summary>All acts made for the model.</summary>
    [NotSaved]
    public string[] Acts = [];

    /// <summary>The act for each part of the model; empty for none. What is changed here is saved.</summary>
    public OrderedDictionary<string, string> TouchAction { get; private set; } = [];

    /// <summary>The same as places in <see cref="Acts"/>; -1 for an act that isn't there.</summary>
    public List<Pair<string, int>> ActSelects { get; } = [];

    private static string SheetPath => Workbook.PathOf("触摸动画配置表.xls");

    public override void OnCreate()
    {
        TouchSheet.Read(SheetPath, touchTable);
        Players = FindNames(AppPaths.Data + ModelFolder, "*.prefab");
    }

    /// <summary>Shows the model and finds out what of it can be touched.</summary>
    public void LoadPlayer()
    {
        previewUnit?.Release();
        previewUnit = new(PlayerName);
        previewUnit.SetRootParent(PlayerParent);
        if (PlayerParent.Exists())
            previewUnit.SetRootPose(PlayerParent.Position, PlayerParent.Rotation);
        TouchAction = FindParts(previewUnit.GetModelObject());
        TakeRecord();
        Acts = [.. FindNames(SkillActFactory.ActFolder, "*.txt").Where(act => act.Contains(PlayerName, StringComparison.Ordinal))];
        ActSelects.Clear();
        ActSelects.AddRange(TouchAction.Select(pair => new Pair<string, int> { first = pair.Key, second = Array.IndexOf(Acts, pair.Value) }));
    }

    /// <returns>Whether the sheet could be written.</returns>
    public bool SaveExcel() => TouchSheet.Write(SheetPath, touchTable.Values);

    public override void OnFrame()
    {
        if (previewUnit is not { } unit)
            return;
        unit.Tick();
        if (!Camera.Exists() || !UserInput.ButtonWentDown(0))
            return;
        if (Physics.RayCast(Camera.ScreenPointToRay(new(UserInput.MousePosition, 0f)), out RayHit hit, Reach, Layers.MaskOf(GameLayers.UIForever), hitTriggers: true)
            && TouchAction.TryGetValue(hit.GameObject!.Name, out string? act) && SkillActFactory.TryLoadAct(act) is { } loaded)
            unit.InitSkillAct(loaded); // plays at once
    }

    private static OrderedDictionary<string, string> FindParts(GameObject model)
    {
        HashSet<string> colliders = [.. model.GetComponentsInChildren<Collider>().Select(collider => collider.Name)];
        return new(touchParts.Where(colliders.Contains).Select(part => KeyValuePair.Create(part, "")));
    }

    /// <summary>Takes the acts from the table; from then on its record and <see cref="TouchAction"/> are one.</summary>
    private void TakeRecord()
    {
        if (touchTable.TryGetValue(PlayerName, out TouchAnimRecord? record))
        {
            foreach ((string part, string act) in record.partActs)
            {
                if (TouchAction.ContainsKey(part))
                    TouchAction[part] = act;
            }
            record.partActs = TouchAction;
        }
        else if (TouchAction.Count > 0)
            touchTable.Add(PlayerName, new() { id = touchTable.Count + 1, modelName = PlayerName, partActs = TouchAction });
    }

    /// <summary>The names without extension of all files in a folder and below, in order.</summary>
    private static string[] FindNames(string folder, string pattern)
        => Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal)]
            : [];
}
