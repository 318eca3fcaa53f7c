using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Brings on somebody who looks like the player.</summary>
public sealed class CGLuaEventCreateHostPlayer : CGLuaEvent
{
    public string id = "hostplayer";

    /// <summary>Where he starts.</summary>
    public Transform? initPos;

    public bool hide;
    public float scale = 1f;

    /// <summary>Whether his looks depend on sex and school.</summary>
    public bool sexSchool;

    protected override (string Name, ScriptValue Value)[] Params =>
        [("id", id), ("scale", scale), ("hide", hide), ("bySexSchool", sexSchool), ("initPos", initPos)];

    public override void OnDrawGizmos() => DrawLineTo(initPos);
}
