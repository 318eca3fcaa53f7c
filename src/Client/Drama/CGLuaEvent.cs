using Client.Lua;

namespace Client.Drama;

/// <summary>An event whose work the scripts do. They get its settings in a table, which is theirs until the release.</summary>
[ForScripts]
public abstract class CGLuaEvent : WEvent
{
    private LuaReference? _params;
    private bool _isReleased;

    /// <summary>What the table says at the begin: the settings of the event's kind under their own names, unless that says otherwise.</summary>
    protected virtual (string Name, ScriptValue Value)[] Params
        => [.. GetType().GetFields().Where(setting => setting.DeclaringType!.IsSubclassOf(typeof(CGLuaEvent)))
            .Select(setting => (setting.Name, ScriptValue.Of(setting.GetValue(this))))];

    /// <summary>What the scripts get as the event.</summary>
    protected virtual WEvent Self => this;

    public override void ReleaseResource()
    {
        base.ReleaseResource();
        _isReleased = true;
        if (_params is not { } table)
            return;
        _params = null; // they may come here again from inside the call
        Call("DramaEvent_Release", table);
        Owner!.Hold(ref table!, null);
    }

    protected override void OnBegin()
    {
        base.OnBegin();
        if (!Owner.Exists() || LuaStateHolder.state is not { } state)
            return;
        _isReleased = false;
        LuaReference table = MakeTable(state.GetL(), Params);
        Call("DramaEvent_Start", table);
        Owner.Hold(ref _params, table);
        if (_isReleased) // in the meantime: now they know all that there is to give back
            ReleaseResource();
    }

    /// <summary>Calls a function of the scripts with the table, the type, the name of the drama and the event.</summary>
    protected void Tell(string function)
    {
        if (_params is not null)
            Call(function, _params);
    }

    private void Call(string function, LuaReference table)
    {
        if (table.IsAlive)
            ScriptFunction.Call(function, table, GetEventType(), Owner!.identity, Self);
    }

    private static LuaReference MakeTable(nint L, (string Name, ScriptValue Value)[] fields)
    {
        LuaNativeApi.NewTable(L);
        foreach ((string name, ScriptValue value) in fields)
            ScriptValue.SetField(L, name, value);
        return new(L);
    }
}
