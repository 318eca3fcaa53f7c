using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Hides or shows what the game shows anyway.</summary>
public sealed class CGLuaEventControlInGameObj : CGLuaEvent
{
    public ControlInGameObjAction action;
    public ControlInGameObjObject controlObject;

    protected override (string Name, ScriptValue Value)[] Params => [("action", (int)action), ("object", (int)controlObject)];
}
