using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Brings somebody on.</summary>
public class CGLuaEventCreatePlayer : CGLuaEvent
{
    public string id = "";
    public int resourceID;

    /// <summary>Where he starts.</summary>
    public Transform? initPos;

    public float scale = 1f;
    public bool hide;

    protected override (string Name, ScriptValue Value)[] Params =>
        [("id", id), ("resourceID", resourceID), ("scale", scale), ("hide", hide), ("initPos", initPos)];

    public override void OnDrawGizmos() => DrawWayTo(initPos);
}
