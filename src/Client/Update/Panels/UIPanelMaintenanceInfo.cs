using Client.Core;
using Client.Settings;
using Engine.WKit.Controls;
using Engine.WKit.Widgets;

namespace Client.Update.Panels;

/// <summary>Tells why nobody can play at the moment.</summary>
public sealed class UIPanelMaintenanceInfo : ScriptComponent
{
    public WKLabel reason_text = null!;

    public override void OnCreate()
    {
        CommonUtil.GetChildComponent(GameObject, out reason_text, "Widget", "Txt_Announcement");
        CommonUtil.FindChild<WKButton>(GameObject, "Widget/Btn_Leave")?.Clicked.AddListener(ClientHost.ExitGame);
    }
}
