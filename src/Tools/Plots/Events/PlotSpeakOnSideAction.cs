using Engine;
using Engine.Rendering.Textures;
using Engine.UI.Elements;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Somebody throws a word in from the side, in a bubble of his own.</summary>
public sealed class PlotSpeakOnSideAction : PlotActionItem
{
    private const string HostName = "主角名字占位"; // stands for a name that only the game knows
    private const string HostIcon = "arts/gui/tex_all_act/card_icon_v2/tx_card_shuangdaonv_5.png";

    public int iconId; // this and the next two: numbers in the sheets
    public int nameId;
    public int contentId;

    /// <summary>Whether the player himself speaks.</summary>
    public bool isHost;

    /// <summary>Whether the line itself hides; it comes back when the plot stops or starts anew.</summary>
    public bool solo;

    /// <summary>Whether "%s" in the words stands for the player's name.</summary>
    public bool insertHostName;

    /// <summary>For the game; nothing to see here.</summary>
    public bool hideBlackMask;

    private readonly PlotMgr _owner;
    private readonly GameObject? _uiRoot;
    private readonly Text? _contentText, _nameText;
    private readonly RawImage? _iconImage;

    /// <param name="owner">Whose line it interrupts.</param>
    /// <param name="uiRoot">The bubble.</param>
    public PlotSpeakOnSideAction(PlotMgr owner, GameObject? uiRoot)
    {
        (_owner, _uiRoot) = (owner, uiRoot);
        if (!uiRoot.Exists())
        {
            Log.Error("SpeakOnSide UIRoot is null!!!");
            return;
        }
        _contentText = uiRoot.Transform.Find("bg/descride_text")?.GetComponent<Text>();
        _nameText = uiRoot.Transform.Find("bg/name_text")?.GetComponent<Text>();
        _iconImage = uiRoot.Transform.Find("bg/touxiangdi_image/icon")?.GetComponent<RawImage>();
    }

    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is not PlotSpeakOnSideActionData data)
            return;
        (iconId, nameId, contentId) = (data.iconId, data.nameId, data.contentId);
        (isHost, solo, insertHostName, hideBlackMask) = (data.isHost, data.solo, data.insertHostName, data.hideBlackMask);
    }

    public override PlotEventData ToData() => new PlotSpeakOnSideActionData
    {
        startTime = startTime, duration = duration,
        iconId = iconId, nameId = nameId, contentId = contentId,
        isHost = isHost, solo = solo, insertHostName = insertHostName, hideBlackMask = hideBlackMask,
    };

    public override void OnBegin()
    {
        if (!_uiRoot.Exists())
            return;
        _uiRoot.SetActive(true);
        _nameText.IfExists()?.Content = isHost ? HostName : TextOf(nameId);
        _iconImage.IfExists()?.Texture = isHost ? PlotDataExporter.LoadAsset<Texture>(HostIcon) : PlotDataExporter.LoadAssetById<Texture>(iconId);
        _contentText.IfExists()?.Content = insertHostName ? TextOf(contentId).Replace("%s", HostName) : TextOf(contentId);
        _owner.ShowDialog(!solo);
    }

    public override void OnFinish() => _uiRoot.IfExists()?.SetActive(false);

    public override void OnRewindOut() => OnFinish();

    public override void OnRewindIn() => OnBegin();

    private static string TextOf(int id) => PlotDataExporter.GetLanguageText(id.ToString());
}
