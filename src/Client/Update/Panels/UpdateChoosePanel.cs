using System.Collections;
using Client.Core;
using Client.Settings;
using Client.Update.Program;
using Engine.WKit.Controls;
using Engine.WKit.Widgets;

namespace Client.Update.Panels;

/// <summary>Asks the player about a new version of the program: whether he wants it, and how.</summary>
public static class UpdateChoosePanel
{
    private const string Template = "ui/prefab/panel_updatechoose";
    private const string NoticeGroup = "Group_UpdateChoose", TypeGroup = "Group_UpdateTypeChoose";

    /// <summary>Shows what is new; ends when the player has chosen.</summary>
    /// <param name="title">Shown as it is.</param>
    /// <param name="message">Shown as it is; the player can scroll a long one.</param>
    /// <param name="isRequired">Whether he can only update or leave the game.</param>
    /// <param name="answer">Becomes true for yes.</param>
    public static IEnumerator AskUpdate(string title, string message, bool isRequired, StepResult<bool> answer)
    {
        yield return HealthNotice.WaitForEnd();
        GameObject panel = Open(NoticeGroup, TypeGroup, out GameObject group);
        CommonUtil.GetChildComponent(group, out WKLabel titleLabel, "Scroll View", "Txt_UpdateMessageTitle");
        CommonUtil.GetChildComponent(group, out WKLabel messageLabel, "Scroll View", "Txt_UpdateMessage");
        titleLabel.Text = title;
        messageLabel.Text = message;
        if (!isRequired)
        {
            yield return WaitForChoice(panel, group, answer, ("Btn_Yes", true), ("Btn_No", false));
            yield break;
        }
        messageLabel.Text = $"{UpdateFlow.Instance.GetText("must update")}\n\n{message}";
        CommonUtil.GetChildComponent(group, out WKButton leave, "Btn_No");
        leave.Clicked.AddListener(ClientHost.ExitGame);
        CommonUtil.GetChildComponent(leave.GameObject, out WKLabel label, "Label");
        label.Text = UpdateFlow.Instance.GetText("leave the game");
        yield return WaitForChoice(panel, group, answer, ("Btn_Yes", true));
    }

    /// <summary>Lets the player choose between the two ways of a store; ends when he has.</summary>
    public static IEnumerator ChooseUpdateType(StepResult<UpdateTypeChoice> answer)
    {
        yield return HealthNotice.WaitForEnd();
        GameObject panel = Open(TypeGroup, NoticeGroup, out GameObject group);
        yield return WaitForChoice(panel, group, answer, ("Btn_Type01", UpdateTypeChoice.Common), ("Btn_Type02", UpdateTypeChoice.Save));
    }

    private static GameObject Open(string shownGroup, string hiddenGroup, out GameObject shown)
    {
        GameObject panel = UpdateUiLoaderHolder.GetLoader().LoadDialog(Template)
            ?? throw new InvalidOperationException($"the panel {Template} is missing");
        CommonUtil.GetChild(panel, out GameObject hidden, "Widget", hiddenGroup);
        CommonUtil.GetChild(panel, out shown, "Widget", shownGroup);
        hidden.SetActive(false);
        shown.SetActive(true);
        return panel;
    }

    private static IEnumerator WaitForChoice<T>(GameObject panel, GameObject group, StepResult<T> answer, params (string Button, T Value)[] choices)
    {
        bool isDone = false;
        answer.value = default;
        foreach ((string name, T value) in choices)
        {
            CommonUtil.GetChildComponent(group, out WKButton button, name);
            button.Clicked.AddListener(() => (isDone, answer.value) = (true, value));
        }
        while (!isDone)
            yield return null;
        UpdateUiLoaderHolder.GetLoader().Close(panel);
    }
}
