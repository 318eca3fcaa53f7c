namespace Client.Lua;

/// <summary>A script function that the engine keeps as a delegate, for as long as it keeps that.</summary>
/// <remarks>Nobody tells when the last owner of a delegate is gone, so the garbage collector releases the function.</remarks>
public sealed class LuaCallback
{
    private readonly LuaState _state;
    private readonly LuaFunctionRef _function;

    private LuaCallback(LuaState state, LuaFunctionRef function)
    {
        _state = state;
        _function = function;
    }

    ~LuaCallback()
    {
        if (LuaStateHolder.state == _state)
            _function.Release();
    }

    /// <summary>Keeps the function at a stack index; none for any other value.</summary>
    public static LuaCallback? FromArgument(nint L, int index)
        => LuaStateHolder.state is { } state && LuaFunctionRef.FromArgument(L, index) is { } function ? new(state, function) : null;

    /// <summary>Pushes the function; its arguments go on top.</summary>
    public nint Begin()
    {
        nint L = _state.GetL();
        LuaNativeApi.GetRef(L, _function.Ref);
        return L;
    }

    /// <summary>Calls the function. An error is logged.</summary>
    public void Run(int arguments) => _state.Call(arguments);
}
