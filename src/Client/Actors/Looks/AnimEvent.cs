using Client.Lua;

namespace Client.Actors.Looks;

/// <summary>Tells a script's table of moments in the clips of its model, such as the landing of a foot.</summary>
[ForScripts]
public sealed class AnimEvent : ScriptComponent
{
    private readonly ScriptTable _script = new();

    /// <summary>Names the table with the functions, and the one that they get first.</summary>
    public void SetMsgTable(LuaReference functions, LuaReference self) => _script.Set(functions, self);

    public void Event_Common(string text) => _script.TryCall(nameof(Event_Common), text);

    public void Event_Common_Int(int number) => _script.TryCall(nameof(Event_Common_Int), number);

    /// <remarks>Not left to the destroy callback, which models that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        _script.Release();
        base.ReleaseResources();
    }
}
