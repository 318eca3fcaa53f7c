namespace Client.Update.Panels;

/// <summary>The answer to a message box. The patcher uses the same numbers.</summary>
public enum MsgBoxResult
{
    None = 0,
    OK = 1,
    Yes = 2,
    No = 3,
    Cancel = 4,
}
