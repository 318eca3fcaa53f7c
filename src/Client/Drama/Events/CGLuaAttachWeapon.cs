using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Puts a weapon into a hand.</summary>
public sealed class CGLuaAttachWeapon : CGLuaEvent
{
    public string hostid = "";
    public string resourceID = "";
    public AttachWeaponHand handPos;

    protected override (string Name, ScriptValue Value)[] Params => [("resourceID", resourceID), ("hostid", hostid), ("hand", (int)handPos)];
}
