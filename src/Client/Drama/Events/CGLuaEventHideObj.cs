namespace Client.Drama.Events;

/// <summary>Hides or shows somebody of the drama.</summary>
public sealed class CGLuaEventHideObj : CGLuaEvent
{
    public string id = "";
    public bool hide = true;
}
