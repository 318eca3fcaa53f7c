using Client.Lua;
using Engine;

namespace Client.Script;

/// <summary>Calls the functions that scripts have passed for later. Their errors are logged and go no further.</summary>
public static class ScriptCallbacks
{
    /// <summary>Calls a function for good: it is released first, so it never runs twice.</summary>
    /// <param name="function">Nothing happens when it has been released, or when the Lua state is gone.</param>
    /// <param name="pushArguments">Pushes the arguments and returns their count.</param>
    public static void CallOnce(this LuaFunctionRef function, Func<nint, int>? pushArguments = null)
        => Call(function, pushArguments, isLast: true);

    /// <summary>Calls a function that stays with its owner.</summary>
    public static void Call(this LuaFunctionRef function, Func<nint, int>? pushArguments = null)
        => Call(function, pushArguments, isLast: false);

    private static void Call(LuaFunctionRef function, Func<nint, int>? pushArguments, bool isLast)
    {
        if (LuaStateHolder.state is not { } state)
            return;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.GetRef(L, function.Ref);
        if (isLast)
            function.Release();
        if (LuaNativeApi.IsFunction(L, -1))
        {
            LuaNativeApi.lua_pushvalue(L, -1); // the lower copy lets an error name the function
            if (!state.PCallWithInfo(pushArguments?.Invoke(L) ?? 0, 0))
                Log.Error(LuaNativeApi.ToString(L, -1) ?? "a script callback failed");
        }
        LuaNativeApi.lua_settop(L, top);
    }
}
