using System.Collections;
using Client.Update.Program;

namespace Client.Update.Panels;

/// <summary>Tells or asks the player something before the scripts and their screens are there.</summary>
public static class UpdateMessageBox
{
    private const string Template = "ui/prefab/panel_updatemessagebox";

    /// <summary>Opens a box and returns at once.</summary>
    /// <param name="message">May colour its words: "[rrggbb]" … "[-]".</param>
    /// <param name="type">Without buttons, nothing goes on after the box: it only offers to leave the game.</param>
    /// <param name="callback">Gets the answer before the box closes.</param>
    /// <exception cref="InvalidOperationException">The template is missing or damaged.</exception>
    public static UIPanelUpdateMessageBox Show(string message, MsgBoxType type = MsgBoxType.OK, Action<MsgBoxResult>? callback = null)
    {
        UIPanelUpdateMessageBox box = UpdateUiLoaderHolder.GetLoader().FindComponent<UIPanelUpdateMessageBox>(Template)
            ?? throw new InvalidOperationException($"there is no message box in {Template} for: {message}");
        switch (type)
        {
            case MsgBoxType.None:
                box.MB_LEAVE.SetActive(true);
                break;
            case MsgBoxType.OK:
                box.EnabelYes();
                Answer(MsgBoxResult.OK, MsgBoxResult.None);
                break;
            case MsgBoxType.YesNo:
                box.EnabelYesNO();
                Answer(MsgBoxResult.Yes, MsgBoxResult.No);
                break;
            case MsgBoxType.OKCancel:
                box.EnableYesCancle();
                Answer(MsgBoxResult.OK, MsgBoxResult.Cancel);
                break;
        }
        box.Txt_Message.UsesCodes = true;
        box.Txt_Title.Text = UpdateFlow.Instance.GetText("update tips");
        box.SetHint(message);
        box.GameObject.SetActive(true);
        return box;

        void Answer(MsgBoxResult yes, MsgBoxResult no)
        {
            if (callback is null)
                return;
            box.SetYesHandle(() => callback(yes));
            box.SetNoHandle(() => callback(no));
        }
    }

    /// <summary>Shows a box; ends when it is gone.</summary>
    /// <param name="message">See <see cref="Show"/>.</param>
    /// <param name="type">See <see cref="Show"/>.</param>
    /// <param name="record">Gets the answer; none when something else has closed the box.</param>
    public static IEnumerator Pop(string message, MsgBoxType type, StepResult<MsgBoxResult>? record = null)
    {
        yield return HealthNotice.WaitForEnd();
        record ??= new();
        record.value = MsgBoxResult.None;
        GameObject box = Show(message, type, answer => record.value = answer).GameObject;
        while (box.Exists() && box.ActiveSelf)
            yield return null;
    }
}
