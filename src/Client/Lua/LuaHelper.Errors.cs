namespace Client.Lua;

/// <summary>Argument checks and tracebacks.</summary>
public static partial class LuaHelper
{
    /// <summary>What a script sees that uses an object which doesn't exist (any more).</summary>
    public const string NullObjectMessage = "nullobj call";

    /// <summary>Adds a traceback to a script's error message; other error values pass unchanged.</summary>
    public static int TracebackHandler(nint L)
    {
        LuaNativeApi.lua_settop(L, 1);
        if (!LuaNativeApi.lua_isstring(L, 1))
            return 1;
        LuaNativeApi.lua_getfield(L, LuaPseudoIndex.Globals, "debug");
        if (LuaNativeApi.IsTable(L, -1))
        {
            LuaNativeApi.lua_getfield(L, -1, "traceback");
            if (LuaNativeApi.IsFunction(L, -1))
            {
                LuaNativeApi.lua_pushvalue(L, 1);
                LuaNativeApi.lua_pushinteger(L, 2);
                LuaNativeApi.lua_call(L, 2, 1);
                return 1;
            }
        }
        LuaNativeApi.lua_settop(L, 1);
        return 1;
    }

    /// <summary>Gets the errors that no script could catch.</summary>
    public static int PanicHandler(nint L)
    {
        string? message = LuaNativeApi.lua_isstring(L, -1) ? LuaNativeApi.ToString(L, -1) : null;
        LuaNativeApi.Pop(L, 1);
        throw new LuaException($"unprotected error in call to Lua API ({message})");
    }

    /// <summary>Throws a Lua error unless an argument is a function.</summary>
    public static void CheckFunction(nint L, int index, string functionName)
    {
        if (!LuaNativeApi.IsFunction(L, index))
            throw new LuaException($"bad param #{index} to {functionName} (function expected, got {LuaNativeApi.TypeNameAt(L, index)})");
    }

    /// <summary>Pushes a message extended by the traceback of the scripts that are running.</summary>
    public static int PushTraceback(nint L, string message)
    {
        LuaNativeApi.GetGlobal(L, "debug");
        LuaNativeApi.lua_getfield(L, -1, "traceback");
        LuaNativeApi.lua_remove(L, -2);
        LuaNativeApi.PushString(L, message);
        LuaNativeApi.lua_pushinteger(L, 1);
        LuaNativeApi.lua_call(L, 2, 1);
        return 1;
    }

    /// <summary>A message extended by the traceback of the scripts that are running.</summary>
    public static string GetTraceback(nint L, string message)
    {
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.lua_checkstack(L, 4);
        PushTraceback(L, message);
        string text = LuaNativeApi.ToString(L, -1) ?? message;
        LuaNativeApi.lua_settop(L, top);
        return text;
    }
}
