namespace Client.Sdk.Callbacks;

/// <summary>What the JT channel reports. Scripts can hold it and pass it on, but not read it.</summary>
public sealed class JTSDKCallbackObj
{
    public string? msg;
    public int code;
    public string? data;
    public int type;
    public int state;
    public string? extra;
}
