using Client.Core;
using Client.Settings;
using Engine.WKit.Controls;
using Engine.WKit.Widgets;

namespace Client.Update.Panels;

/// <summary>Tells why nobody can play at the moment.</summary>
public sealed class UIPanelMaintenanceInfo : ScriptComponent
{
    public WKLabel reason_text = null!;

    /// <summary>Whether the player wants to know if the servers are back.</summary>
    public bool TriesAgain { get; private set; }

    public override void OnCreate()
    {
        CommonUtil.GetChildComponent(GameObject, out reason_text, "Widget", "Txt_Announcement");
        CommonUtil.FindChild<WKButton>(GameObject, "Btn_Leave")?.Clicked.AddListener(ClientHost.ExitGame);
        CommonUtil.FindChild<WKButton>(GameObject, "Btn_Again")?.Clicked.AddListener(() => TriesAgain = true);
    }
}
