namespace Client.Lua;

/// <summary>A script function that the engine keeps as a delegate, for as long as it keeps that.</summary>
/// <remarks>
/// Delegates made of it are equal for equal functions, so a script takes a function back by passing it again. Nobody tells
/// when the last owner of a delegate is gone, so the garbage collector releases the function.
/// </remarks>
public sealed class LuaCallback
{
    /// <summary>Those in use, by the address of their function.</summary>
    private static readonly Dictionary<nint, WeakReference<LuaCallback>> Known = [];

    private readonly LuaState _state;
    private readonly nint _address;
    private readonly int _reference;
    private readonly WeakReference<LuaCallback> _entry;

    private LuaCallback(LuaState state, nint address, int reference)
    {
        _state = state;
        _address = address;
        _reference = reference;
        _entry = new(this);
        Known[address] = _entry;
    }

    ~LuaCallback() => Engine.MainThread.Post(Release);

    /// <summary>Keeps the function at a stack index; none for any other value.</summary>
    public static LuaCallback? FromArgument(nint L, int index)
    {
        if (LuaStateHolder.state is not { } state || !LuaNativeApi.IsFunction(L, index))
            return null;
        nint address = LuaNativeApi.lua_topointer(L, index);
        if (Known.TryGetValue(address, out WeakReference<LuaCallback>? entry) && entry.TryGetTarget(out LuaCallback? known) && known._state == state)
            return known;
        LuaNativeApi.lua_pushvalue(L, index);
        return new(state, address, LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry));
    }

    /// <inheritdoc cref="ScriptFunction.Ask"/>
    public ScriptAnswer Ask(params ReadOnlySpan<ScriptValue> arguments)
        => Begin(out nint L) ? ScriptFunction.RunTop(_state, L, results: -1, arguments) : default;

    /// <summary>Pushes the function; its arguments go on top. False when its scripts have ended.</summary>
    public bool Begin(out nint L)
    {
        L = 0;
        if (LuaStateHolder.state != _state)
            return false;
        L = _state.GetL();
        LuaNativeApi.GetRef(L, _reference);
        return true;
    }

    /// <summary>Calls the function. An error is logged and leaves no results.</summary>
    public bool Run(int arguments, int results)
    {
        if (_state.PCall(arguments, results))
            return true;
        LuaNativeApi.Pop(_state.GetL(), 1);
        return false;
    }

    private void Release()
    {
        if (Known.TryGetValue(_address, out WeakReference<LuaCallback>? entry) && entry == _entry)
            Known.Remove(_address);
        if (LuaStateHolder.state == _state)
            LuaNativeApi.Unref(_state.GetL(), _reference);
    }
}
