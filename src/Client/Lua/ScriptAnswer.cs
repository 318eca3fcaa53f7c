namespace Client.Lua;

/// <summary>What a function of the scripts has returned. Disposing of it takes the results off the Lua stack.</summary>
public readonly ref struct ScriptAnswer : IDisposable
{
    private readonly int _top;
    private readonly int _first;

    internal ScriptAnswer(nint L, int top, int first, bool isGiven)
    {
        this.L = L;
        _top = top;
        _first = first;
        IsGiven = isGiven;
    }

    /// <summary>False when the function has failed or there are no scripts; then every result reads as nil.</summary>
    public bool IsGiven { get; }

    /// <summary>The Lua thread, for results that need more than the members below.</summary>
    public nint L { get; }

    /// <summary>Why there are no results; none when there are.</summary>
    public string? Error => IsGiven || L == 0 ? null : LuaNativeApi.ToString(L, -1);

    /// <summary>The stack index of a result, counted from 1.</summary>
    public int IndexOf(int result) => _first + result - 1;

    public bool Flag(int result = 1) => IsGiven && LuaNativeApi.lua_toboolean(L, IndexOf(result));

    public double Number(int result = 1) => IsGiven ? LuaNativeApi.lua_tonumber(L, IndexOf(result)) : 0;

    public string? Text(int result = 1) => IsGiven ? LuaNativeApi.ToString(L, IndexOf(result)) : null;

    /// <summary>An object of a class; none for anything else.</summary>
    public T? Object<T>(int result = 1) where T : class
        => IsGiven && LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, IndexOf(result)), out object? found) ? found as T : null;

    /// <summary>The elements of a table, each read at the top of the stack.</summary>
    public TItem[] List<TItem>(Func<nint, TItem> read, int result = 1) => IsGiven ? LuaArgument.List(L, IndexOf(result), read) : [];

    public void Dispose()
    {
        if (L != 0)
            LuaNativeApi.lua_settop(L, _top);
    }
}
