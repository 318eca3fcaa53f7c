namespace Client.Drama.Events;

/// <summary>Lets the player's double draw his weapon or put it away.</summary>
public sealed class CGLuaEventHostPlayerChangeWeapon : CGLuaEvent
{
    public bool inHand;
    public string hostid = "";
}
