namespace Client.Lua;

/// <summary>A script function that the system keeps for calling it back. Its one owner releases it.</summary>
/// <remarks>
/// An engine object owns a function with <see cref="LuaFunctionOwners.Hold"/>. Calls behave like those of
/// <see cref="ScriptFunction"/>, and nothing happens after the release.
/// </remarks>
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

    public void Call(params ReadOnlySpan<ScriptValue> arguments)
    {
        using ScriptAnswer answer = Run(results: 0, isLast: false, arguments);
    }

    /// <summary>Calls the function for good: it is released first, so it never runs twice.</summary>
    public void CallOnce(params ReadOnlySpan<ScriptValue> arguments)
    {
        using ScriptAnswer answer = Run(results: 0, isLast: true, arguments);
    }

    /// <inheritdoc cref="ScriptFunction.Ask"/>
    public ScriptAnswer Ask(params ReadOnlySpan<ScriptValue> arguments) => Run(results: -1, isLast: false, arguments);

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

    private ScriptAnswer Run(int results, bool isLast, scoped ReadOnlySpan<ScriptValue> arguments)
    {
        if (_reference == LuaRefConst.NoRef || LuaStateHolder.state is not { } state)
            return default;
        nint L = state.GetL();
        LuaNativeApi.GetRef(L, _reference);
        if (isLast)
            Release();
        return ScriptFunction.RunTop(state, L, results, arguments);
    }
}
