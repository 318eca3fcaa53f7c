using Client.Core;
using Engine.Input;
using Engine.UI.Events;
using Engine.WKit.Events;

namespace Client.UI;

/// <summary>Names the control that the back key clicks in a panel. Which panel's turn it is, the scripts decide.</summary>
[ForScripts]
public sealed class VXReturnComponent : ScriptComponent
{
    /// <summary>Where the control is found unless it is given: 0 for this object, 1 by the names below.</summary>
    public int nType;

    public GameObject? TargetObj;

    /// <summary>The path of a panel under the root of the toolkit.</summary>
    public string TargetPanelName = "";

    /// <summary>The name of something in that panel; "." is the panel itself, ".." what it lies in.</summary>
    public string TargetObjName = "";

    public int nPriority;

    public override void OnStart()
    {
        if (TargetObj.Exists())
            return;
        TargetObj = nType switch
        {
            0 => GameObject,
            1 when TargetPanelName.Length > 0 && TargetObjName.Length > 0
                && GameObject.Find("UI Root(2D)") is { } root && CommonUtil.FindChild(root, TargetPanelName) is { } panel => FindIn(panel, TargetObjName),
            _ => null,
        };
    }

    /// <summary>Clicks the control as a pointer would, whichever interface system it belongs to.</summary>
    public void InvokeClick()
    {
        if (!TargetObj.Exists())
            return;
        if (TargetObj.GetComponent<WKListener>() is null) // which passes a click on as this message
            TargetObj.SendMessage("OnClick");
        PointerEventData click = new(EventSystem.Current) { Position = UserInput.MousePosition, ClickCount = 1 };
        EventRouter.Send<IPointerClick, PointerEventData>(TargetObj, click, static (handler, data) => handler.OnPointerClick(data));
    }

    private static GameObject? FindIn(GameObject panel, string name) => name switch
    {
        "." => panel,
        ".." => panel.Transform.Parent?.GameObject,
        _ => panel.GetComponentsInChildren<Transform>(includeInactive: true).Skip(1).FirstOrDefault(below => below.Name == name)?.GameObject,
    };
}
