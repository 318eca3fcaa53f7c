using Client.Drama.Paths;
using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Lets the scripts say who goes along a path. The movement stands beside it and is what they get.</summary>
public sealed class CGLuaEventMove : CGLuaEvent
{
    public string id = "";
    public string targetid = "";

    private WEventMove? _move;

    protected override (string Name, ScriptValue Value)[] Params =>
        [("id", id), ("driverType", (int)FindMove().mDriverType), ("targetid", targetid)];

    protected override WEvent Self => _move!;

    /// <summary>The movement says when it is over.</summary>
    public override bool IsFinish() => _move is null ? !this.Exists() : _move.IsFinish();

    public override void OnDrawGizmos() { }

    private WEventMove FindMove()
        => _move = GetComponent<WEventMove>() ?? throw new InvalidDataException("Could't not find WEventMove Component");
}
