namespace Client.Drama.Events;

/// <summary>Hides or shows the world around.</summary>
public sealed class CGLuaEventHideScene : CGLuaEvent
{
    public bool hide = true;
}
