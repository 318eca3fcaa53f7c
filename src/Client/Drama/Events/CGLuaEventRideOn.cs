namespace Client.Drama.Events;

/// <summary>Brings somebody on who is ridden.</summary>
public sealed class CGLuaEventRideOn : CGLuaEventCreatePlayer
{
    public string driverid = "";
    public bool shadow = true;
}
