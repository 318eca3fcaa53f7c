namespace Client.Update.Panels;

/// <summary>The buttons of a message box. The patcher uses the same numbers.</summary>
public enum MsgBoxType
{
    None = 0,
    OK = 1,
    YesNo = 2,
    OKCancel = 3,
}
