using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Waits until everything has been loaded.</summary>
public sealed class CGLuaEventWaitLoading : CGLuaEvent
{
    public bool suspend;

    protected override (string Name, ScriptValue Value)[] Params => [("suspend", suspend)];
}
