using System.Diagnostics.CodeAnalysis;

namespace Client.Lua;

/// <summary>The functions with which a script listens to something: a table of them, and the table that each of them gets first, if any.</summary>
/// <remarks>A function is looked up when it is called, and the script may leave any of them out.</remarks>
public sealed class ScriptTable
{
    private LuaReference? _functions;
    private LuaReference? _self;

    /// <summary>Whether the scripts that run now have set a table.</summary>
    [MemberNotNullWhen(true, nameof(_functions))]
    public bool IsSet => _functions is { IsAlive: true };

    /// <summary>Owns both tables from now on, in place of those before.</summary>
    /// <param name="functions">The table of the functions.</param>
    /// <param name="self">What each of them gets first; none for plain functions.</param>
    public void Set(LuaReference functions, LuaReference? self)
    {
        Release();
        (_functions, _self) = (functions, self);
    }

    /// <summary>Owns a table that has its functions itself.</summary>
    public void Set(LuaReference table) => Set(table, table);

    /// <summary>Lets both tables go; nothing is called any more.</summary>
    public void Release()
    {
        _functions?.Release();
        _self?.Release();
        (_functions, _self) = (null, null);
    }

    /// <summary>Whether the script has a function of a name now.</summary>
    public bool Has(string name)
    {
        if (!IsSet || LuaStateHolder.state is not { } state)
            return false;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.GetRef(L, _functions.Ref);
        bool exists = ScriptFunction.TryPush(L, -1, name) && LuaNativeApi.IsFunction(L, -1);
        LuaNativeApi.lua_settop(L, top);
        return exists;
    }

    /// <returns>False when there is no such function.</returns>
    public bool TryCall(string name, params ReadOnlySpan<ScriptValue> arguments) => TryCall(name, [], arguments);

    /// <summary>As the other form, with arguments in two parts.</summary>
    public bool TryCall(string name, ReadOnlySpan<ScriptValue> first, ReadOnlySpan<ScriptValue> rest)
    {
        using ScriptAnswer answer = Run(name, results: 0, first, rest);
        return answer.IsGiven || answer.Error is not null;
    }

    /// <summary>Calls a function for its results. No answer is given when there is no such function, and that is no error.</summary>
    public ScriptAnswer Ask(string name, params ReadOnlySpan<ScriptValue> arguments) => Run(name, results: -1, [], arguments);

    /// <summary>Sets a field of the table that the functions get.</summary>
    public void SetField(string name, ScriptValue value)
    {
        if (_self is not { IsAlive: true } || LuaStateHolder.state is not { } state)
            return;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        try
        {
            LuaNativeApi.GetRef(L, _self.Ref);
            value.Push(L);
            LuaNativeApi.lua_setfield(L, -2, name);
        }
        catch (LuaException error) // what the scripts keep there takes no such field
        {
            Log.Error(error.Message);
        }
        LuaNativeApi.lua_settop(L, top);
    }

    private ScriptAnswer Run(string name, int results, scoped ReadOnlySpan<ScriptValue> first, scoped ReadOnlySpan<ScriptValue> rest)
    {
        if (!IsSet || LuaStateHolder.state is not { } state)
            return default;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.GetRef(L, _functions.Ref);
        if (!ScriptFunction.TryPush(L, -1, name))
            return ScriptFunction.Fail(L, top, LuaNativeApi.ToString(L, -1)!);
        if (LuaNativeApi.IsNil(L, -1))
        {
            LuaNativeApi.lua_settop(L, top);
            return default;
        }
        LuaNativeApi.lua_replace(L, -2);
        if (_self is not null)
            LuaNativeApi.GetRef(L, _self.Ref);
        ScriptValue.Push(L, first);
        ScriptValue.Push(L, rest);
        return ScriptFunction.Run(state, L, top, top + 1, results);
    }
}
