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
        _move is null
        ? throw new InvalidDataException("Could't not find WEventMove Component")
        : [("id", id), ("driverType", (int)_move.mDriverType), ("targetid", targetid)];

    protected override WEvent Self => _move!;

    /// <summary>The movement says when it is over.</summary>
    public override bool IsFinish() => _move is null ? base.IsFinish() : _move.IsFinish();

    public override void OnDrawGizmos() { }

    protected override void OnBegin()
    {
        _move = GetComponent<WEventMove>();
        if (_move is null)
            Finish(); // nobody else would ever end it
        base.OnBegin();
    }
}
