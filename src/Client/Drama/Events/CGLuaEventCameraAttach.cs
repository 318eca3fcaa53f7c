namespace Client.Drama.Events;

/// <summary>Lets the camera go with somebody.</summary>
public sealed class CGLuaEventCameraAttach : CGLuaEvent
{
    public string id = "";
}
