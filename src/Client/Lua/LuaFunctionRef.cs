namespace Client.Lua;

/// <summary>A script function that the system keeps for calling it back. Its one owner releases it.</summary>
public sealed class LuaFunctionRef(int reference)
{
    private int _reference = reference;

    /// <summary>The registry reference; <see cref="LuaRefConst.NoRef"/> after the release.</summary>
    public int Ref => _reference;

    /// <summary>Keeps the function at a stack index; any other value gives no holder.</summary>
    public static LuaFunctionRef? FromArgument(nint L, int index)
    {
        if (!LuaNativeApi.IsFunction(L, index))
            return null;
        LuaNativeApi.lua_pushvalue(L, index);
        return new(LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry));
    }

    /// <summary>Lets the function go. Any thread, any number of times; nothing happens while there is no Lua state.</summary>
    public void Release()
    {
        if (LuaStateHolder.state is not { } state)
            return;
        int reference = Interlocked.Exchange(ref _reference, LuaRefConst.NoRef);
        if (reference == LuaRefConst.NoRef)
            return;
        if (Engine.MainThread.IsCurrent)
            LuaNativeApi.Unref(state.GetL(), reference);
        else
            Engine.MainThread.Post(() => LuaNativeApi.Unref(state.GetL(), reference));
    }
}
