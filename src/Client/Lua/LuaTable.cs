namespace Client.Lua;

/// <summary>A table that a script has passed, for functions that read it in a way of their own. Valid during the call.</summary>
public readonly ref struct LuaTable(nint L, int index)
{
    /// <summary>Visits the values in the order in which Lua keeps them, each at the top of the stack. There are none if this is no table.</summary>
    public void ForEach(Action<nint> visit)
    {
        if (L == 0 || !LuaNativeApi.IsTable(L, index))
            return;
        LuaNativeApi.lua_pushnil(L);
        while (LuaNativeApi.lua_next(L, index))
        {
            visit(L);
            LuaNativeApi.Pop(L, 1);
        }
    }

    /// <summary>As <see cref="ForEach"/>, with the names of the fields.</summary>
    public void ForEachField(Action<string, nint> visit) => ForEach(L =>
    {
        LuaNativeApi.lua_pushvalue(L, -2); // reading a number as a text would change the key and lose the place
        string name = LuaNativeApi.ToString(L, -1) ?? throw new LuaException("the table's keys must be strings");
        LuaNativeApi.Pop(L, 1);
        visit(name, L);
    });

    /// <summary>Whether an argument is a table that counts from 1, or an empty one, and not a record such as a vector.</summary>
    public static bool IsList(nint L, int index)
    {
        if (!LuaNativeApi.IsTable(L, index))
            return false;
        LuaNativeApi.lua_rawgeti(L, index, 1);
        bool isList = !LuaNativeApi.IsNil(L, -1);
        LuaNativeApi.Pop(L, 1);
        return isList || !HasField(L, index, "x");
    }

    public static bool HasField(nint L, int index, string name)
    {
        if (!LuaNativeApi.IsTable(L, index))
            return false;
        LuaNativeApi.lua_getfield(L, index, name);
        bool isThere = !LuaNativeApi.IsNil(L, -1);
        LuaNativeApi.Pop(L, 1);
        return isThere;
    }
}
