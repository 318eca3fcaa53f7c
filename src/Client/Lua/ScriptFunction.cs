namespace Client.Lua;

/// <summary>Calls global functions of the scripts: <c>ScriptFunction.Call("OnClickGround", point)</c>.</summary>
/// <remarks>Nothing is thrown: an error of the scripts is logged, and nothing happens before they are there. Main thread only.</remarks>
public static class ScriptFunction
{
    /// <summary>Whether the scripts have a function that they may leave out.</summary>
    public static bool Exists(string name)
    {
        if (LuaStateHolder.state is not { } state)
            return false;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        bool exists = TryPush(L, LuaPseudoIndex.Globals, name) && LuaNativeApi.IsFunction(L, -1);
        LuaNativeApi.lua_settop(L, top);
        return exists;
    }

    public static void Call(string name, params ReadOnlySpan<ScriptValue> arguments)
    {
        using ScriptAnswer answer = Run(name, results: 0, arguments);
    }

    /// <summary>Calls a function for its results, which can be read until the answer is disposed of.</summary>
    public static ScriptAnswer Ask(string name, params ReadOnlySpan<ScriptValue> arguments) => Run(name, results: -1, arguments);

    /// <summary>Calls the function on top of the stack, which an error will name.</summary>
    internal static ScriptAnswer RunTop(LuaState state, nint L, int results, scoped ReadOnlySpan<ScriptValue> arguments)
    {
        int function = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.lua_pushvalue(L, function);
        ScriptValue.Push(L, arguments);
        return Run(state, L, function - 1, function + 1, results);
    }

    /// <summary>Calls a function on the stack with all that lies above it.</summary>
    /// <param name="state">The scripts.</param>
    /// <param name="L">The Lua thread that runs now.</param>
    /// <param name="top">The height of the stack that is to come back.</param>
    /// <param name="function">Its stack index. Unless it is the first above the top, a copy lies below it, which lets an error name it.</param>
    /// <param name="results">How many; -1 for all that it gives.</param>
    internal static ScriptAnswer Run(LuaState state, nint L, int top, int function, int results)
    {
        if (state.TryCall(L, LuaNativeApi.lua_gettop(L) - function, results))
            return new(L, top, function, isGiven: true);
        string message = LuaErrors.Describe(L);
        if (function > top + 1)
        {
            LuaNativeApi.lua_settop(L, function - 1);
            message += "\ncallback: " + state.FormatFunctionInfo();
        }
        return Fail(L, top, message);
    }

    /// <summary>Logs an error and leaves it for who may ask.</summary>
    internal static ScriptAnswer Fail(nint L, int top, string message)
    {
        Log.Error(message);
        LuaNativeApi.lua_settop(L, top);
        LuaNativeApi.PushString(L, message);
        return new(L, top, top + 1, isGiven: false);
    }

    /// <summary>Pushes a field of a table; false, with a message in its place, when the scripts forbid to ask for it.</summary>
    internal static bool TryPush(nint L, int table, string name)
    {
        int index = LuaNativeApi.Below(table);
        LuaNativeApi.PushString(L, name);
        LuaNativeApi.lua_rawget(L, index); // quicker, and nearly always enough
        if (!LuaNativeApi.IsNil(L, -1))
            return true;
        LuaNativeApi.Pop(L, 1);
        LuaNativeApi.PushString(L, name);
        try
        {
            LuaNativeApi.lua_gettable(L, index);
            return true;
        }
        catch (LuaException error)
        {
            LuaNativeApi.PushString(L, error.Message);
            return false;
        }
    }

    private static ScriptAnswer Run(string name, int results, scoped ReadOnlySpan<ScriptValue> arguments)
    {
        if (LuaStateHolder.state is not { } state)
            return default;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        if (!TryPush(L, LuaPseudoIndex.Globals, name) || LuaNativeApi.IsNil(L, -1))
            return Fail(L, top, LuaNativeApi.ToString(L, -1) ?? LuaHelper.GetTraceback(L, $"attempt to call global '{name}' (a nil value)"));
        ScriptValue.Push(L, arguments);
        return Run(state, L, top, top + 1, results);
    }
}
