using Client.Core;
using Client.Settings;
using Client.Update.Program;
using Engine.WKit.Widgets;

namespace Client.Update.Panels;

/// <summary>The panel of a message box. Its template names the parts and the methods that the buttons call.</summary>
public sealed class UIPanelUpdateMessageBox : ScriptComponent
{
    public GameObject MB_OK = null!;
    public GameObject MB_YESNO = null!;
    public GameObject MB_OKCANCEL = null!;
    public WKLabel Txt_Message = null!;
    public WKLabel Txt_Title = null!;

    /// <summary>For a message after which nothing goes on: the way out of the game.</summary>
    public GameObject MB_LEAVE = null!;

    /// <summary>The keys of the texts on the buttons of <see cref="MB_YESNO"/>.</summary>
    public string YesText = "yes", NoText = "no";

    private Action? _yesHandle, _noHandle;

    public override void OnStart()
    {
        SetLabel(MB_OK, "Btn_OK", "determine");
        SetLabel(MB_YESNO, "Btn_Yes", YesText);
        SetLabel(MB_YESNO, "Btn_No", NoText);
        SetLabel(MB_OKCANCEL, "Btn_OK", "determine");
        SetLabel(MB_OKCANCEL, "Btn_Cancel", "cancel");
        SetLabel(MB_LEAVE, "Btn_Leave", "leave the game");
    }

    public void SetYesHandle(Action? handle) => _yesHandle = handle;

    public void SetNoHandle(Action? handle) => _noHandle = handle;

    /// <summary>Replaces the message.</summary>
    public void SetHint(string text) => Txt_Message.Text = text;

    public void EnabelYes() => MB_OK.SetActive(true);

    public void EnabelYesNO()
    {
        MB_OK.SetActive(false);
        MB_YESNO.SetActive(true);
    }

    public void EnableYesCancle()
    {
        MB_OK.SetActive(false);
        MB_OKCANCEL.SetActive(true);
    }

    public void OnYES()
    {
        _yesHandle?.Invoke();
        Close();
    }

    public void OnOK() => OnYES();

    public void OnNO()
    {
        _noHandle?.Invoke();
        Close();
    }

    /// <summary>Closes the box without an answer.</summary>
    public void OnCANCEL() => Close();

    public void OnLEAVE() => ClientHost.ExitGame();

    private static void SetLabel(GameObject group, string button, string key)
    {
        CommonUtil.GetChildComponent(group, out WKLabel label, button, "Label");
        label.Text = UpdateFlow.Instance.GetText(key);
    }

    private void Close() => UpdateUiLoaderHolder.GetLoader().Close(GameObject);
}
