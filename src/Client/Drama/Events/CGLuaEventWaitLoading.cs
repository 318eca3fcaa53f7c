namespace Client.Drama.Events;

/// <summary>Waits until everything has been loaded.</summary>
public sealed class CGLuaEventWaitLoading : CGLuaEvent
{
    public bool suspend;
}
