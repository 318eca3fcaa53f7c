namespace Client.Lua;

/// <summary>A function and the name under which a library table offers it to scripts.</summary>
public readonly record struct LuaRegEntry(string name, LuaCFunction fn)
{
    /// <summary>Puts functions into the global table of a name, which is made if there is none; its other fields stay.</summary>
    public static void RegisterLibrary(nint L, string library, params ReadOnlySpan<LuaRegEntry> entries)
    {
        LuaNativeApi.GetGlobal(L, library);
        bool isNew = LuaNativeApi.IsNil(L, -1);
        if (isNew)
        {
            LuaNativeApi.Pop(L, 1);
            LuaNativeApi.NewTable(L);
        }
        foreach (LuaRegEntry entry in entries)
        {
            LuaNativeApi.PushCFunction(L, entry.fn);
            LuaNativeApi.lua_setfield(L, -2, entry.name);
        }
        if (isNew)
            LuaNativeApi.SetGlobal(L, library);
        else
            LuaNativeApi.Pop(L, 1);
    }
}
