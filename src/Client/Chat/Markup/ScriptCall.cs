using Client.Lua;

namespace Client.Chat.Markup;

/// <summary>One call of a function in the scripts' message table. The Lua stack is as before once it is disposed of.</summary>
internal readonly ref struct ScriptCall : IDisposable
{
    private readonly int _top;

    /// <summary>Pushes the function and its first argument, unless it is missing.</summary>
    /// <param name="messageTable">The registry reference of the table that holds it.</param>
    /// <param name="selfTable">The registry reference of its first argument.</param>
    public ScriptCall(int messageTable, int selfTable, string function)
    {
        if (messageTable == LuaRefConst.NoRef || selfTable == LuaRefConst.NoRef || LuaStateHolder.state is not { } state)
            return;
        L = state.GetL();
        _top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.lua_checkstack(L, 12);
        LuaNativeApi.GetRef(L, messageTable);
        try
        {
            LuaNativeApi.lua_getfield(L, -1, function);
        }
        catch (LuaException error) // the table computes its fields, and failed to
        {
            Engine.Log.Error(error.Message);
            return;
        }
        IsPossible = !LuaNativeApi.IsNil(L, -1);
        LuaNativeApi.GetRef(L, selfTable);
    }

    public nint L { get; }

    /// <summary>Whether the scripts have such a function.</summary>
    public bool IsPossible { get; }

    /// <summary>Calls the function with the arguments that were pushed; its results lie on top then. An error is logged.</summary>
    public bool Run(int arguments, int results)
    {
        if (LuaNativeApi.lua_pcall(L, arguments + 1, results, 0) == 0)
            return true;
        Engine.Log.Error(LuaNativeApi.ToString(L, -1) ?? "a chat function of the scripts failed");
        return false;
    }

    public void Dispose()
    {
        if (L != 0)
            LuaNativeApi.lua_settop(L, _top);
    }
}
