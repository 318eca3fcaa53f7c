namespace Client.Drama.Events;

/// <summary>Lets somebody dismount.</summary>
public sealed class CGLuaEventRideDown : CGLuaEvent
{
    public string id = "";
}
