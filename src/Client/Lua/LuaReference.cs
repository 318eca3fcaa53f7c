namespace Client.Lua;

/// <summary>A value of the scripts, such as a table, that the system keeps. Its one owner releases it.</summary>
/// <remarks>
/// Calls behave like those of <see cref="ScriptFunction"/>, and nothing happens after the release. An engine object owns what it keeps with
/// <see cref="LuaFunctionOwners.Hold"/>. Delegates have owners that don't tell when
/// they drop one, so a value that nobody has released goes with the garbage.
/// </remarks>
public class LuaReference
{
    private readonly LuaState? _state = LuaStateHolder.state;
    private int _reference;

    /// <summary>Pops the value on top of the stack and keeps it.</summary>
    public LuaReference(nint L) => _reference = LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);

    ~LuaReference() => Release();

    /// <summary>The registry reference; <see cref="LuaRefConst.NoRef"/> after the release.</summary>
    public int Ref => _reference;

    /// <summary>Whether the value is still kept, and its scripts still run.</summary>
    public bool IsAlive => _reference != LuaRefConst.NoRef && _state is not null && _state == LuaStateHolder.state;

    /// <summary>Keeps the value at a stack index.</summary>
    public static LuaReference To(nint L, int index)
    {
        LuaNativeApi.lua_pushvalue(L, index);
        return new(L);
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

    /// <summary>Lets the value go. Any thread, any number of times; nothing happens once its scripts have ended.</summary>
    public void Release()
    {
        if (_state is null || _state != LuaStateHolder.state)
            return;
        int reference = Interlocked.Exchange(ref _reference, LuaRefConst.NoRef);
        if (reference == LuaRefConst.NoRef)
            return;
        GC.SuppressFinalize(this);
        if (Engine.MainThread.IsCurrent)
            LuaNativeApi.Unref(_state.GetL(), reference);
        else
            Engine.MainThread.Post(() => ReleaseLater(_state, reference));
    }

    /// <summary>Pushes the value, if its scripts still run.</summary>
    protected bool TryPush(out LuaState state, out nint L)
    {
        state = _state!;
        L = 0;
        if (!IsAlive)
            return false;
        L = state.GetL();
        LuaNativeApi.GetRef(L, _reference);
        return true;
    }

    private ScriptAnswer Run(int results, bool isLast, scoped ReadOnlySpan<ScriptValue> arguments)
    {
        if (!TryPush(out LuaState state, out nint L))
            return default;
        if (isLast)
            Release();
        return ScriptFunction.RunTop(state, L, results, arguments);
    }

    private static void ReleaseLater(LuaState state, int reference)
    {
        if (state == LuaStateHolder.state)
            LuaNativeApi.Unref(state.GetL(), reference);
    }
}
