namespace Client.Drama.Events;

/// <summary>Whatever else the scripts can do.</summary>
public sealed class CGLuaEventCustomer : CGLuaEvent
{
    public int type;
    public string data = "";
}
