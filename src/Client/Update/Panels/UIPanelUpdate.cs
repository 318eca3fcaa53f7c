using Client.Core;
using Client.Update.Program;
using Engine.WKit.Controls;
using Engine.WKit.Widgets;

namespace Client.Update.Panels;

/// <summary>The panel that shows how far the update is. The steps of the update write its parts themselves.</summary>
public sealed class UIPanelUpdate : ScriptComponent
{
    public GameObject sub_groupAll = null!;
    public WKProgressBar sub_progress = null!;

    public GameObject sub_programTextGroup = null!;
    public WKLabel sub_programLocalVersion = null!;
    public WKLabel sub_programNewestVersion = null!;

    public GameObject sub_resourceTextGroup = null!;
    public WKLabel sub_resourceLocalVersion = null!;
    public WKLabel sub_resourceNewestVersion = null!;

    /// <summary>A few words, or how much is done in hundredths.</summary>
    public WKLabel sub_statusText = null!;

    /// <summary>Amounts of data and their speed.</summary>
    public WKLabel sub_progressText = null!;

    public GameObject sub_progressLabel = null!;
    public GameObject versionInfoGo = null!;

    private GameObject? _laterButton;

    /// <summary>Whether the player doesn't want to wait for the download; only where <see cref="OfferLater"/> lets him say so.</summary>
    public bool IsPutOff { get; private set; }

    public override void OnCreate()
    {
        CommonUtil.GetChild(GameObject, out sub_groupAll, "Widget", "Group_Progress");
        CommonUtil.GetChildComponent(sub_groupAll, out sub_progress, "Progress Bar");
        CommonUtil.GetChild(sub_groupAll, out sub_programTextGroup, "VersionInfo", "TextGroup1");
        CommonUtil.GetChildComponent(sub_programTextGroup, out sub_programLocalVersion, "Txt_Local");
        CommonUtil.GetChildComponent(sub_programTextGroup, out sub_programNewestVersion, "Txt_Sever");
        CommonUtil.GetChild(sub_groupAll, out sub_resourceTextGroup, "VersionInfo", "TextGroup2");
        CommonUtil.GetChildComponent(sub_resourceTextGroup, out sub_resourceLocalVersion, "Txt_Local");
        CommonUtil.GetChildComponent(sub_resourceTextGroup, out sub_resourceNewestVersion, "Txt_Sever");
        CommonUtil.GetChildComponent(sub_groupAll, out sub_statusText, "Txt_State");
        CommonUtil.GetChildComponent(sub_groupAll, out sub_progressText, "Txt_Process");
        CommonUtil.GetChild(sub_groupAll, out sub_progressLabel, "Lab_Process");
        CommonUtil.GetChild(sub_groupAll, out versionInfoGo, "VersionInfo");

        SetCaption(sub_groupAll, "Lab_Process", "game updateing");
        foreach (GameObject group in (GameObject[])[sub_programTextGroup, sub_resourceTextGroup])
        {
            SetCaption(group, "Lab_Local", "local version");
            SetCaption(group, "Lab_Sever", "server version");
        }
        _laterButton = CommonUtil.FindChild(sub_groupAll, "Btn_Later");
        if (_laterButton is not null)
        {
            SetCaption(_laterButton, "Label", "play without updates");
            _laterButton.GetComponent<WKButton>()?.Clicked.AddListener(() => IsPutOff = true);
        }
        OfferLater(false);
        OnFrame();
    }

    /// <remarks>Dialogs and the health notice have the screen for themselves.</remarks>
    public override void OnFrame() => sub_groupAll.SetActive(!HealthNotice.IsShown && !UpdateUiLoaderHolder.GetLoader().HasDialog);

    /// <summary>Shows or hides the button for players who don't want to wait for a download.</summary>
    public void OfferLater(bool on)
    {
        IsPutOff &= on;
        _laterButton?.SetActive(on);
    }

    private static void SetCaption(GameObject group, string name, string key)
    {
        CommonUtil.GetChildComponent(group, out WKLabel label, name);
        label.Text = UpdateFlow.Instance.GetText(key);
    }
}
