using System.Reflection;
using Engine;
using Engine.Audio;
using Engine.Rendering.Textures;
using Tools.Plots.Events;
using Tools.Plots.Records;

namespace Tools.Plots;

/// <remarks>What authors set: it travels to the plot's file and back. Most of it only means something to the game.</remarks>
public sealed partial class PlotMgr
{
    public int id; // also the name of the file
    public float stayTime = 100f; // in seconds, as all times

    /// <summary>How long the speaker's mouth moves.</summary>
    public float speakDuration = 5f;

    public string? content;
    public int contentId;
    public bool insertName;
    public float textShowTime;
    public bool isAutoText;
    public bool isbymix;
    public bool islefttext;
    public bool isrighttext;
    public bool ismid;
    public bool ismidname;
    public AudioClip? soundRes;
    public AudioClip? bgmRes;
    public bool notClearImg;
    public bool istrends;
    public bool isgaosi;
    public Texture? imageRes;
    public Texture? playerImageRes;
    public PlotImageType imageType;
    public bool imageFullscreen;
    public Vector2 imagePos;
    public GameObject? extraUiRes;
    public int monsterId;
    public bool isbottomMsk;
    public int midnameid;
    public PlotLocation location;
    public float scale = 1f;

    /// <summary>Whether a place of the scene is the background, not <see cref="imageRes"/>.</summary>
    public bool isSceneBg;

    public string sceneBgPoint = "dialogue_1";
    public int showMeName = 9048;
    public float imageSpendTime;
    public float imageShowTime;
    public bool introduce;
    public int introduceName;
    public int introduceUnion;
    public int introduceProf;
    public PlotCharacterType characterType;
    public PlotClearType clearType;
    public int[] clearIds = [];

    /// <summary>Takes over a plot. The clock stays where it is.</summary>
    public void ReadPlotData(PlotData? data)
    {
        if (data is null)
            return;
        CopyAlike(data, this);
        (imageType, location) = ((PlotImageType)data.imageType, (PlotLocation)data.location);
        soundRes = PlotDataExporter.LoadAssetById<AudioClip>(data.soundRes);
        bgmRes = PlotDataExporter.LoadAssetById<AudioClip>(data.bgmRes);
        playerImageRes = PlotDataExporter.LoadAssetById<Texture>(data.playerImageRes);
        imageRes = PlotDataExporter.LoadAssetById<Texture>(data.imageRes);
        extraUiRes = PlotDataExporter.LoadAssetById<GameObject>(data.extraUiRes);
        defaultAnim = data.defaultAnim ?? "";
        foreach (PlotEvent gone in events)
            gone.OnFinish(); // or its effect would stay in the scene
        events.Clear();
        foreach (PlotEventData record in data.GetEvents())
        {
            if (AddEventItem(record.type) is { } added)
                added.LoadData(record);
            else
                Log.Warning("导入事件失败" + record.type);
        }
    }

    public PlotData SavePlotData()
    {
        PlotData data = new();
        CopyAlike(this, data);
        (data.imageType, data.location) = ((int)imageType, (int)location);
        data.soundRes = IdOf(soundRes, "声音");
        data.bgmRes = IdOf(bgmRes, "声音");
        data.playerImageRes = IdOf(playerImageRes, "图片");
        data.imageRes = isSceneBg ? 0 : IdOf(imageRes, "图片");
        data.extraUiRes = IdOf(extraUiRes, "预制");
        if (!isSceneBg)
            data.sceneBgPoint = "";
        data.defaultAnim = _defaultAnimName;
        foreach (PlotEvent happening in events)
            data.AddEvent(happening.ToData());
        return data;
    }

    /// <summary>Copies the fields that both have by name and class.</summary>
    private static void CopyAlike(object source, object target)
    {
        foreach (FieldInfo field in source.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
        {
            if (target.GetType().GetField(field.Name) is { } same && same.FieldType == field.FieldType)
                same.SetValue(target, field.GetValue(source));
        }
    }

    private static int IdOf(EngineObject? asset, string kind)
    {
        int id = PlotDataExporter.GetResPathId(asset);
        if (asset.Exists() && id == 0)
            Log.Error($"需要添加{kind}资源到ResPathConfig.xls表 {asset.Name}");
        return id;
    }
}
