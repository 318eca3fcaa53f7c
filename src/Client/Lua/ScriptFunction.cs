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
        bool exists = TryPush(L, name) && LuaNativeApi.IsFunction(L, -1);
        LuaNativeApi.lua_settop(L, top);
        return exists;
    }

    public static void Call(string name, params ReadOnlySpan<ScriptValue> arguments)
    {
        using ScriptAnswer answer = Run(name, results: 0, arguments);
    }

    /// <summary>Calls a function for its results, which can be read until the answer is disposed of.</summary>
    public static ScriptAnswer Ask(string name, params ReadOnlySpan<ScriptValue> arguments) => Run(name, results: -1, arguments);

    /// <summary>Calls the function on top of the stack.</summary>
    /// <param name="state">The scripts.</param>
    /// <param name="L">The Lua thread that runs now.</param>
    /// <param name="top">The height of the stack that is to come back.</param>
    /// <param name="results">How many; -1 for all that it gives.</param>
    /// <param name="isNamedInErrors">Whether a copy of the function lies below it, so that an error can tell which one it was.</param>
    /// <param name="arguments">What it gets.</param>
    internal static ScriptAnswer Run(
        LuaState state, nint L, int top, int results, bool isNamedInErrors, scoped ReadOnlySpan<ScriptValue> arguments)
    {
        int first = LuaNativeApi.lua_gettop(L);
        try
        {
            foreach (ref readonly ScriptValue argument in arguments)
                argument.Push(L);
        }
        catch
        {
            LuaNativeApi.lua_settop(L, top);
            throw;
        }
        if (state.TryCall(L, arguments.Length, results))
            return new(L, top, first, isGiven: true);
        string message = LuaNativeApi.ToString(L, -1) ?? $"(error object is a {LuaNativeApi.TypeNameAt(L, -1)} value)";
        if (isNamedInErrors)
        {
            LuaNativeApi.lua_settop(L, first - 1);
            message += "\ncallback: " + state.FormatFunctionInfo();
        }
        return Fail(L, top, message);
    }

    /// <summary>Logs an error and leaves it for who may ask.</summary>
    private static ScriptAnswer Fail(nint L, int top, string message)
    {
        Engine.Log.Error(message);
        LuaNativeApi.lua_settop(L, top);
        LuaNativeApi.PushString(L, message);
        return new(L, top, top + 1, isGiven: false);
    }

    private static ScriptAnswer Run(string name, int results, scoped ReadOnlySpan<ScriptValue> arguments)
    {
        if (LuaStateHolder.state is not { } state)
            return default;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        if (TryPush(L, name) && !LuaNativeApi.IsNil(L, -1))
            return Run(state, L, top, results, isNamedInErrors: false, arguments);
        return Fail(L, top, LuaNativeApi.ToString(L, -1) ?? LuaHelper.GetTraceback(L, $"attempt to call global '{name}' (a nil value)"));
    }

    /// <summary>Pushes a global; false, with a message in its place, when the scripts forbid to ask for one that isn't there.</summary>
    private static bool TryPush(nint L, string name)
    {
        try
        {
            LuaNativeApi.GetGlobal(L, name);
            return true;
        }
        catch (LuaException error)
        {
            LuaNativeApi.PushString(L, error.Message);
            return false;
        }
    }
}
