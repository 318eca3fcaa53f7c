namespace Client.Drama.Events;

/// <summary>Hangs somebody or something on a bone, or takes it off.</summary>
public sealed class CGLuaEventAttachObj : CGLuaEvent
{
    public string hostid = "";
    public string attachmentid = "";

    /// <summary>The name of a hook.</summary>
    public string hp = "";

    public string bonename = "";
    public Vector3 offset;
    public Vector3 rotation;
    public bool attach = true;
}
