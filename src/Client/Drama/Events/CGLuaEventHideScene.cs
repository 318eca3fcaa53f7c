using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Hides or shows the world around.</summary>
public sealed class CGLuaEventHideScene : CGLuaEvent
{
    public bool hide = true;

    protected override (string Name, ScriptValue Value)[] Params => [("hide", hide)];
}
