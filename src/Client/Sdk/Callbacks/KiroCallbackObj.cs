namespace Client.Sdk.Callbacks;

/// <summary>What the Kiro account service reports to the scripts.</summary>
[ForScripts]
public sealed class KiroCallbackObj
{
    public string? msg;
    public string? code;
    public string? openId;
    public int callBackEvent;
    public string? authCode;
    public int isSupport;
}
